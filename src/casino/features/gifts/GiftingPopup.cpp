/*
 * Draws a window with four tabs for gifts, help and invitations, and turns clicks in it into calls
 * on the gifting model, the Facebook proxy or the popup's own events. Init has to run before a tab
 * is set, since it connects the buttons, the list and the models. New gifting data then leads to
 * Refresh and a change of tab to SetTabState, and both rebuild headers, rows, buttons and counters
 * from currentTab and the model's lists. Rows are replaced a frame later by a routine, and a newer
 * rebuild stops the one still waiting.
 */
#include "GiftingPopup.h"

#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/model/features/IGiftingModel.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::AnalyticsManager;
using Integration::CoinUtils;
using Kind = GiftListItemType;
using Tab = GiftingPopupTab;

static const Registered<GiftingPopup> registeredGiftingPopup;

static constexpr char SendGiftInfoCopy[] = "Only 1 gift per friend each day.";
static constexpr char CollectGiftInfoCopy[] = "You can collect 30 gifts per day!";
static constexpr char HelpInfoCopy[] = "Only 1 ask per friend each day.\nYou can collect 30 gifts per day!";
static constexpr char AllAskedCopy[] = "All your friends are asked!\nTheir gifts will come here.";
static constexpr char InviteInfoCopy[] = "Only 1 invite per friend each day.";
static constexpr char InviteDisclaimerCopy[] =
    "*%DT% Free coin prize awarded after your\nfriend reaches Level %DT2% in the casino.";

void GiftingPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(permissionsOverlay, screenDim, askForHelpTab, collectGiftsTab, inviteFriendsTab, sendGiftsTab));
  fields(NAMED(giftsReceivedNotification, helpReceivedNotification, processAllButton, selectAllButton));
  fields(NAMED(getCoinsButton, redeemCodeButton, emailInviteButton, smsInviteButton));
  fields(NAMED(giftCounterText, infoText, inviteInfoText, inviteRewardHeaderText, inviteRewardMobile));
  fields(NAMED(askForHelpHeader, collectGiftHeader, inviteHeader, inviteMobileHeader, sendGiftHeader));
  fields(NAMED(initialInviteRewardHeaderString, scrollList, scrollContainer));
}

// Gifts, by what can be done with them

template <class Condition>
static GiftList Those(const GiftList& list, Condition isIt) {
  GiftList chosen;
  // Keeps the order of the list. The condition gets the item itself, so the list must not hold a
  // null entry.
  std::ranges::copy_if(list, std::back_inserter(chosen), [&](const auto& item) { return isIt(*item); });
  return chosen;
}
static std::vector<std::string> IdsOf(const GiftList& list) {
  std::vector<std::string> ids;
  for (const auto& item : list) ids.push_back(item->ItemId);
  return ids;
}
static bool IsAsking(const BaseFriendListItemModel& item) { return item.Type == Kind::AskForHelp; }
static bool CanSelect(const BaseFriendListItemModel& item) { return item.CanSelect; }
static bool IsSelected(const BaseFriendListItemModel& item) { return item.Selected; }
// Items that can't be selected don't count against it: one selected, one locked and one free
// friend give false, and without the free one it is true. An empty list gives true as well.
static bool IsAllSelected(const GiftList& friends) {
  return std::ranges::all_of(friends, [](const auto& item) { return item->Selected || !item->CanSelect; });
}

// The beginning and the end

Ref<IFacebookProxy> GiftingPopup::Friends() {
  // The result may be null, and LoggedIn treats that like a player who is not connected.
  const auto services = IExternalServicesManager::Instance();
  return services ? services->FacebookProxy() : nullptr;
}
bool GiftingPopup::LoggedIn() { return Friends() && Friends()->LoggedIn(); }

void GiftingPopup::OnCreated() {
  if (inviteInfoText) inviteInfoText->SetText(InviteDisclaimerCopy);
  Switch(inviteInfoText, false);
  if (giftsReceivedNotification) giftsReceivedNotification->Hide();
  if (helpReceivedNotification) helpReceivedNotification->Hide();
  // UpdateScrollHeaders turns on at most one of these later, according to the tab and the login.
  for (const auto& header : {askForHelpHeader, collectGiftHeader, inviteHeader, inviteMobileHeader, sendGiftHeader}) {
    Switch(header, false);
  }
  if (Friends()) Friends()->GiftFailedEvent.Add(this, &GiftingPopup::GiftFailedHandler);
  PopupComponent::OnCreated();
}

void GiftingPopup::Init(const ICasinoModel& casinoModel) {
  // A layout may leave out any of these buttons, and its click is then simply not listened to. The
  // scrollList has no such check and must be set.
  const auto listen = [this](const ButtonRef& button, void (GiftingPopup::*handler)(Button&)) {
    if (button) button->ClickEvent.Add(this, handler);
  };
  // The tab is a template argument, so one handler body serves four buttons and needn't find out
  // which of them was clicked.
  listen(askForHelpTab, &GiftingPopup::TabClickHandler<Tab::AskForHelp>);
  listen(collectGiftsTab, &GiftingPopup::TabClickHandler<Tab::CollectGifts>);
  listen(inviteFriendsTab, &GiftingPopup::TabClickHandler<Tab::InviteFriends>);
  listen(sendGiftsTab, &GiftingPopup::TabClickHandler<Tab::SendGifts>);
  listen(processAllButton, &GiftingPopup::ProcessAllHandler);
  listen(selectAllButton, &GiftingPopup::SelectAllHandler);
  listen(getCoinsButton, &GiftingPopup::GetCoinsHandler);
  listen(redeemCodeButton, &GiftingPopup::RedeemCodeHandler);
  listen(emailInviteButton, &GiftingPopup::EmailHandler);
  listen(smsInviteButton, &GiftingPopup::SmsHandler);
  if (permissionsOverlay) permissionsOverlay->UpdatePermissionsEvent.Add(this, &GiftingPopup::UpdatePermissionsHandler);
  if (const auto adverts = IIntegratedAdsProxy::Instance()) {
    adverts->AdWatched.Add(this, &GiftingPopup::FilmWatchedHandler);
  }

  scrollList->AskForHelpEvent.Add(this, &GiftingPopup::AskForHelpHandler);
  scrollList->CollectGiftEvent.Add(this, &GiftingPopup::CollectGiftHandler);
  scrollList->FacebookConnectEvent.Add(this, &GiftingPopup::FacebookConnectHandler);
  scrollList->ItemSelectionsChangedEvent.Add(this, &GiftingPopup::UpdateButtonState);
  scrollList->SendGiftEvent.Add(this, &GiftingPopup::SendGiftHandler);
  scrollList->SendHelpEvent.Add(this, &GiftingPopup::SendHelpHandler);

  // Until this is set, Refresh, UpdateScrollContent, UpdateButtonState and UpdateGiftCount return
  // at once, so events that come earlier do no harm.
  giftingModel = casinoModel.GiftingModel();
  giftingModel->DataUpdateEvent.Add(this, &GiftingPopup::Refresh);
  // Whether the store has a section for coins decides about getCoinsButton, so a change there
  // concerns the buttons alone.
  casinoModel.CasinoStoreModel()->DataUpdateEvent.Add(this, &GiftingPopup::UpdateButtonState);
  playerModel = casinoModel.PlayerModel();
  playerModel->DataUpdateEvent.Add(this, &GiftingPopup::PlayerModelUpdateHandler);
  playerModel->UserLoggedInEvent.Add(this, &GiftingPopup::Refresh);
  playerModel->FacebookLoginEvent.Add(this, &GiftingPopup::Refresh);
  playerModel->FacebookLogoutEvent.Add(this, &GiftingPopup::Refresh);
  // Called by hand, because facebookConnectModel is made in it and UpdateScrollContent puts that
  // model into the list of a player who is not connected. Waiting for the first update of the
  // player model could leave it null.
  PlayerModelUpdateHandler();
}

void GiftingPopup::OnEnabled() {
  PopupComponent::OnEnabled();
  // UpdateScrollContent does nothing while the object is inactive in the scene, so whatever
  // changed in the meantime has to be drawn now.
  Refresh();
}

// The faces of a thousand friends are not kept, unless a game needs all the time that there is.
void GiftingPopup::ComponentHidden() {
  PopupComponent::ComponentHidden();
  const bool isInGame = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game;
  const auto pictures = IProfileImageManager::Instance();
  if (!isInGame && pictures) pictures->ClearImageCache();
}

void GiftingPopup::ShowScreenDim(bool show) {
  // A dim that is already shown or on its way is left alone, so that a second call doesn't start
  // it again.
  if (!screenDim || screenDim->ShownOrShowing() == show) return;
  if (show) {
    screenDim->Show();
  } else {
    screenDim->Hide();
  }
}

// What it shows

void GiftingPopup::Refresh() {
  // Without Init there is no model yet, and nothing to draw.
  if (!giftingModel) return;
  UpdateScrollHeaders();
  UpdateScrollContent(false);
  UpdateButtonState();
  UpdateOverlayState();
  UpdateGiftCount();
  UpdateNotifications();
  // This text depends on the lists and may have become wrong with the new data. Those for
  // collecting and sending are fixed, and the one for invitations is renewed by
  // PlayerModelUpdateHandler.
  if (currentTab == Tab::AskForHelp) ShowHelpInfo();
}

void GiftingPopup::SetTabState(GiftingPopupTab tab, bool useArrayData) {
  // Only the tab for collecting is ever exchanged for another one, and only if its list is empty.
  // The model is read here, so Init must have run.
  const bool hasNothing = useArrayData && tab == Tab::CollectGifts && giftingModel->CollectGiftList().empty();
  SetTabState(hasNothing ? Tab::AskForHelp : tab);
}

void GiftingPopup::SetTabState(GiftingPopupTab tab) {
  // Has to come first, as the updates below read currentTab and not the parameter.
  currentTab = tab;
  UpdateScrollHeaders();
  UpdateScrollContent(true);
  UpdateButtonState();
  UpdateOverlayState();
  UpdateGiftCount();

  // The name is found by the value of the tab. It goes into the records for opening, closing and
  // the big button, so each of them tells which tab was shown last.
  const std::string name =
      AnalyticsManager::FormatNameString(std::string(EnumNames<GiftingPopupTab>()[static_cast<size_t>(tab)]));
  if (const auto analytic = OpenAnalytic()) analytic->parameters.Description = name;
  if (const auto analytic = CloseAnalytic()) analytic->parameters.Description = name;
  const auto click = processAllButton ? processAllButton->Get<Integration::ClickAnalytic>() : nullptr;
  if (click) click->parameters.Description = name;

  // The open tab can't be pressed again, while the other three can.
  Allow(askForHelpTab, tab != Tab::AskForHelp);
  Allow(collectGiftsTab, tab != Tab::CollectGifts);
  Allow(inviteFriendsTab, tab != Tab::InviteFriends);
  Allow(sendGiftsTab, tab != Tab::SendGifts);
  if (!infoText) return;
  if (tab == Tab::AskForHelp) ShowHelpInfo();
  if (tab == Tab::CollectGifts) infoText->SetText(CollectGiftInfoCopy);
  if (tab == Tab::SendGifts) infoText->SetText(SendGiftInfoCopy);
  if (tab == Tab::InviteFriends) ShowInviteInfo();
}

// An empty list would look as if nothing had been sent. Whose friends the casino does not see has asked nobody.
void GiftingPopup::ShowHelpInfo() {
  // With 0 entries in HelpList and 12 in SendGiftList everybody is asked. With 0 in both, the
  // usual hint is shown. A single request from a friend that still waits in HelpList brings the
  // usual hint too.
  const bool areAllAsked = giftingModel->HelpList().empty() && !giftingModel->SendGiftList().empty();
  if (infoText) infoText->SetText(areAllAsked ? AllAskedCopy : HelpInfoCopy);
}

void GiftingPopup::ShowInviteInfo() {
  // The second part is empty until PlayerModelUpdateHandler has seen a bonus other than 0.
  if (infoText) infoText->SetText(std::string(InviteInfoCopy) + "\n" + inviteDisclaimerText);
}

void GiftingPopup::UpdateScrollHeaders() {
  // Three of the headers need a connected player, but the one for invitations is shown to
  // everybody.
  const bool isAmongFriends = LoggedIn();
  Switch(askForHelpHeader, currentTab == Tab::AskForHelp && isAmongFriends);
  Switch(collectGiftHeader, currentTab == Tab::CollectGifts && isAmongFriends);
  Switch(sendGiftHeader, currentTab == Tab::SendGifts && isAmongFriends);
  Switch(inviteMobileHeader, currentTab == Tab::InviteFriends);
  if (currentTab != Tab::InviteFriends) return;
  const std::string bonus = CoinUtils::ConvertNumberToCoinString(inviteBonus);
  // The server may not have said yet what it pays.
  if (inviteRewardMobile) inviteRewardMobile->SetText(inviteBonus > 0 ? bonus : "");
  // Always starts from the initial string and not from the text on display, where the marker is
  // gone after the first replacement and a later bonus would find no place.
  if (inviteRewardHeaderText && !initialInviteRewardHeaderString.empty()) {
    inviteRewardHeaderText->SetText(ReplaceAll(initialInviteRewardHeaderString, "%DT%", bonus));
  }
}

// A row that the player has just used goes, and the others stay where he sees them.
void GiftingPopup::UpdateScrollContent(bool resetPosition) {
  if (!Owner().ActiveInScene() || !giftingModel || !scrollList) return;
  const bool isAmongFriends = LoggedIn();
  // Filled by tab and login. On the tab for invitations it stays empty, so the list is shown
  // without rows.
  GiftList items;
  if (currentTab == Tab::CollectGifts) {
    items = isAmongFriends
                ? giftingModel->CollectGiftList()
                : Those(giftingModel->CollectGiftList(), [](const BaseFriendListItemModel& item) {
                    // Without friends, what the casino gives and the shares of jackpots and wins
                    // remain.
                    return ComesFromTheCasino(item) || item.Type == Kind::ShareJackpot || item.Type == Kind::ShareWin;
                  });
    // The largest gifts come first when a film is on offer for them. The sort is stable: 500, 200,
    // 500 becomes the first 500, the third item, then 200. Only the local list is sorted, and the
    // model keeps its order.
    if (IIntegratedAdsProxy::Offers(AdType::GiftCollect)) {
      std::ranges::stable_sort(items, std::greater(), [](const auto& item) { return item->Coins; });
    }
  } else if (isAmongFriends && currentTab != Tab::InviteFriends) {
    items = currentTab == Tab::SendGifts ? giftingModel->SendGiftList() : giftingModel->HelpList();
  }
  // Added after the sort, so that the row for connecting stays last however many coins it
  // promises.
  if (!isAmongFriends && currentTab != Tab::InviteFriends) items.push_back(facebookConnectModel);
  Switch(scrollContainer, true);
  if (resetPosition) scrollList->Show({}, true);  // the rows of another tab don't belong to this one's header
  // An older routine would otherwise show its outdated items after this call. If it was to reset
  // the position, nothing is lost, since the list was scrolled to the top before that routine
  // started.
  redraw.Stop();
  redraw = StartRoutine(DelayRedraw(items, resetPosition));
}

// The items are taken by value, because the routine goes on after UpdateScrollContent has returned
// and its local list is gone.
Routine GiftingPopup::DelayRedraw(GiftList items, bool resetPosition) {
  co_await NextFrame();
  scrollList->Show(items, resetPosition);
}

void GiftingPopup::UpdateButtonState() {
  // Without processAllButton the other buttons are not updated either.
  if (!giftingModel || !processAllButton) return;
  const bool isReferralAvailable = playerModel && playerModel->IsReferralAvailable();
  // Redeeming a code and getting coins share these two tabs and exclude each other: an available
  // referral shows redeemCodeButton, otherwise getCoinsButton appears if the store sells coins.
  const bool hasRoom = currentTab == Tab::AskForHelp || currentTab == Tab::CollectGifts;
  const bool hasStore = ICasinoModel::Instance()->CasinoStoreModel()->HasSection(CasinoStoreSection::CoinStore);
  Switch(getCoinsButton, hasRoom && !isReferralAvailable && hasStore);
  Switch(redeemCodeButton, hasRoom && isReferralAvailable);
  Switch(selectAllButton, currentTab == Tab::SendGifts);

  using enum ProcessAllButton::ProcessAllButtonSkin;
  const GiftList& friends = giftingModel->SendGiftList();
  // Both this array and canBeUsed are indexed by the value of the tab, so their entries must keep
  // the order of the enumerators: ask, collect, invite, send. A new tab needs an entry in each.
  static constexpr ProcessAllButton::ProcessAllButtonSkin skins[] = {AskAll, CollectAll, InviteAll, GiftAll};
  // Asking needs one friend who is not asked yet, collecting one item that can be selected, and
  // sending one that is selected. Inviting is possible at any time.
  const bool canBeUsed[] = {!Those(giftingModel->HelpList(), IsAsking).empty(),
                            !Those(giftingModel->CollectGiftList(), CanSelect).empty(), true,
                            !Those(friends, IsSelected).empty()};
  processAllButton->SetButtonSkin(skins[static_cast<size_t>(currentTab)]);
  Allow(processAllButton, canBeUsed[static_cast<size_t>(currentTab)]);
  using Skin = SelectAllButton::SelectAllButtonSkin;
  // Looks at who can be selected, not at who is. With no friends IsAllSelected is true, and this
  // keeps the button from being pressed in that case.
  Allow(selectAllButton, !Those(friends, CanSelect).empty());
  if (selectAllButton) selectAllButton->SetButtonSkin(IsAllSelected(friends) ? Skin::DeselctAll : Skin::SelectAll);
}

// Whoever is connected and has no friends here has not let the casino see them.
void GiftingPopup::UpdateOverlayState() {
  const bool isAboutFriends = currentTab == Tab::AskForHelp || currentTab == Tab::SendGifts;
  if (permissionsOverlay) permissionsOverlay->SetHeight(0);
  // An empty SendGiftList is the only sign of a missing permission here, so it counts only for a
  // connected player.
  Switch(permissionsOverlay, isAboutFriends && LoggedIn() && giftingModel && giftingModel->SendGiftList().empty());
}

void GiftingPopup::UpdateGiftCount() {
  if (!giftingModel) return;
  const bool isAmongFriends = LoggedIn();
  // Players who are not connected see no hint except the one about invitations.
  Switch(infoText, isAmongFriends || currentTab == Tab::InviteFriends);
  if (!giftCounterText) return;
  giftCounterText->SetText(std::to_string(giftingModel->GiftsCollected()) + " / " +
                           std::to_string(giftingModel->GiftsCollectedLimit()));
  const bool counts = currentTab == Tab::AskForHelp || currentTab == Tab::CollectGifts;
  // The parent is switched and not the text alone, so that whatever surrounds the number, such as
  // 7 / 30, goes with it.
  giftCounterText->Owner().Parent()->SetActive(isAmongFriends && counts);
}

void GiftingPopup::UpdateNotifications() {
  const bool isAmongFriends = LoggedIn();
  // Counts what can be collected now. Without a connection only the casino's own gifts count, so
  // this may be less than the number of rows in the list.
  const auto gifts = Those(giftingModel->CollectGiftList(), [&](const BaseFriendListItemModel& item) {
    return item.CanSelect && (isAmongFriends || ComesFromTheCasino(item));
  });
  // HelpList also holds the friends who can be asked. They are no news to the player and are left
  // out, and without a connection the count is 0.
  const auto help = Those(giftingModel->HelpList(),
                          [&](const BaseFriendListItemModel& item) { return isAmongFriends && !IsAsking(item); });
  if (giftsReceivedNotification) giftsReceivedNotification->SetCount(static_cast<int>(gifts.size()));
  if (helpReceivedNotification) helpReceivedNotification->SetCount(static_cast<int>(help.size()));
}

void GiftingPopup::PlayerModelUpdateHandler() {
  const auto bonus = playerModel->InviteBonus();
  // Stores the new bonus and compares the old one with it in one step. The text is built only
  // after a change, and replacing the first marker can't damage the second, which doesn't contain
  // it.
  if (std::exchange(inviteBonus, bonus) != bonus) {
    inviteDisclaimerText =
        ReplaceAll(ReplaceAll(InviteDisclaimerCopy, "%DT%", CoinUtils::ConvertNumberToCoinString(inviteBonus)), "%DT2%",
                   std::to_string(playerModel->InviteMinimumLevelRequirement()));
    if (currentTab == Tab::InviteFriends) ShowInviteInfo();
  }
  // A new model is made at each update. The list keeps the previous one until UpdateScrollContent
  // runs again.
  facebookConnectModel = MakeCounted<FacebookConnectModel>();
  facebookConnectModel->CanSelect = true;
  facebookConnectModel->Coins = playerModel->AccountMergeReward();
  facebookConnectModel->AccountMerged = playerModel->AccountMerged();
}

// What the player does

void GiftingPopup::ProcessAllHandler(Button&) {
  // Stays empty for invitations, so the analytics below report 0 for them, and 4 for four selected
  // friends.
  GiftList items;
  if (currentTab == Tab::AskForHelp) {
    items = Those(giftingModel->HelpList(), IsAsking);
    // Marked before the request goes out. If the proxy reported a failure at once,
    // GiftFailedHandler would otherwise give up waiting before the waiting had begun.
    giftingModel->AwaitAnswer(items);
    Friends()->SendHelpRequests(IdsOf(items));
  } else if (currentTab == Tab::CollectGifts) {
    // Must be set before CollectGiftsEvent, because the controller reads it to let the coins start
    // from this button.
    CollectButtonBounds = processAllButton->Owner().EnsureRect().WorldRect();
    items = Those(giftingModel->CollectGiftList(), CanSelect);
    giftingModel->AwaitAnswer(items);
    CollectGiftsEvent(false, IdsOf(items));
  } else if (currentTab == Tab::InviteFriends) {
    Friends()->SendInvites();
  } else {
    items = Those(giftingModel->SendGiftList(), IsSelected);
    giftingModel->AwaitAnswer(items);
    Friends()->SendGifts(IdsOf(items), false);
  }
  Redraw();
  UpdateButtonState();
  if (const auto analytic = processAllButton->Get<Integration::ClickAnalytic>()) {
    analytic->parameters.Value = std::to_string(items.size());
    analytic->Send();
  }
}

void GiftingPopup::SelectAllHandler(Button&) {
  const GiftList& friends = giftingModel->SendGiftList();
  // Decided once before the loop, since the loop changes the very marks that IsAllSelected reads.
  const bool select = !IsAllSelected(friends);
  // Friends who can't be selected lose their mark in either case, so ProcessAllHandler won't send
  // them anything.
  for (const auto& item : friends) item->Selected = item->CanSelect && select;
  Redraw();
  UpdateButtonState();
}

void GiftingPopup::GetCoinsHandler(Button&) {
  // Set before the event, as the controller hides the popup while handling it.
  SetExitCondition(AnalyticsManager::UIExitCondition::CTA);
  GetCoinsEvent();
}

// Gifts and help can be collected from different tabs, so both lists are searched. An entry that
// only offers to ask for help is skipped even if its id fits. The result is empty when nothing
// fits.
GiftList GiftingPopup::GiftsWith(const std::string& giftId) const {
  const auto isIt = [&](const BaseFriendListItemModel& item) {
    return item.ItemId == giftId && item.Type != Kind::AskForHelp;
  };
  GiftList items = Those(giftingModel->CollectGiftList(), isIt);
  for (const auto& help : Those(giftingModel->HelpList(), isIt)) items.push_back(help);
  return items;
}

void GiftingPopup::CollectGiftHandler(const std::string& giftId, const Rect& button, bool watchAd) {
  // Kept in a local list, because the loop at the end still needs the items after the event,
  // whatever has happened to the model's lists by then.
  const GiftList items = GiftsWith(giftId);
  // A gift with a film is only remembered here and not marked, so it can still be collected if the
  // player doesn't finish the film. FilmWatchedHandler marks it.
  if (watchAd) {
    filmedGift = giftId;  // an advert may take as long as it wants
  } else {
    giftingModel->AwaitAnswer(items);
  }
  Redraw();
  CollectButtonBounds = button;
  CollectGiftsEvent(watchAd, {giftId});
  for (const auto& item : items) {
    // Only coins from a friend can be returned; for other items the cast gives null. The gift in
    // return goes out at once, even if a film is still to be watched, and the flag is true where
    // SendGiftHandler passes false.
    const auto gift = item.As<FriendsCoinsModel>();
    if (gift && gift->CanGiftBack) Friends()->SendGifts({gift->GiftBackId}, true);
  }
}

// The server may hear of it later. Until then the gift is neither to be had without the film, nor for another one.
void GiftingPopup::FilmWatchedHandler() {
  // The proxy is shared with other parts of the casino, so a film may end before any gift was
  // asked for here.
  if (filmedGift.empty()) return;
  giftingModel->AwaitAnswer(GiftsWith(filmedGift));
  Redraw();
  UpdateButtonState();
}

void GiftingPopup::SendGiftHandler(const std::string& friendId) {
  giftingModel->AwaitAnswer(
      Those(giftingModel->SendGiftList(), [&](const auto& item) { return item.ItemId == friendId; }));
  Friends()->SendGifts({friendId}, false);
}

void GiftingPopup::AskForHelpHandler(const std::string& friendId) {
  // HelpList mixes friends to ask with requests from friends, so the id alone is not enough to
  // find the right entry.
  giftingModel->AwaitAnswer(
      Those(giftingModel->HelpList(), [&](const auto& item) { return IsAsking(item) && item.ItemId == friendId; }));
  Friends()->SendHelpRequests({friendId});
}

// Help that is granted stays in the list and waits for an answer. A refused request is removed
// from the model at once, and Refresh then brings rows, hint and notification in line with it. The
// event goes out in both cases.
void GiftingPopup::SendHelpHandler(const std::string& helpId, bool sendHelp) {
  if (sendHelp) {
    giftingModel->AwaitAnswer(Those(giftingModel->HelpList(), [&](const auto& item) { return item.ItemId == helpId; }));
    Redraw();
  } else {
    giftingModel->RemoveHelp(helpId);
    Refresh();
  }
  SendHelpEvent({helpId}, sendHelp);
}

// Nobody was reached.
void GiftingPopup::GiftFailedHandler() {
  // OnCreated subscribes to this event before Init has set the model, so a failure may come when
  // there is none.
  if (giftingModel) giftingModel->GiveUpWaiting();
  UpdateScrollContent(false);
}

}  // namespace Vorq::Casino

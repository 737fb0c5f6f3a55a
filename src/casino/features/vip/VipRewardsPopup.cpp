/*
 * Runs the VIP rewards popup and the views on its three tabs. VipRewardsPopup listens to the
 * player model and the rewards model while it is enabled, and passes what they say down to Status,
 * Rewards and CasinoHost, which do not ask for the player's tier themselves. Clicks travel the
 * other way: Status raises events, and the popup opens another tab or passes the wish for coins on
 * to its own listeners. Tiers are used as indexes throughout, so the lists of views must follow
 * the order of VipLevel.
 */
#include "VipRewardsPopup.h"

#include "base/AppSettings.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "casino/services/proxies/ExternalServicesUtils.h"
#include "casino/views/Switch.h"
#include "engine/input/Input.h"
#include "foundation/formats/CasinoUtils.h"
#include "platform/Log.h"
#include "platform/device/Device.h"

namespace Vorq::Casino::Vip {

static const Registered<ToolTips> registeredToolTips;
static const Registered<Status> registeredStatus;
static const Registered<VipTier> registeredVipTier;
static const Registered<Rewards> registeredRewards;
static const Registered<CasinoHost> registeredCasinoHost;
static const Registered<VipRewardsPopup> registeredVipRewardsPopup;

using Foundation::IAnalyticButton;

// Explanations

void ToolTips::Describe(Fields& fields) { fields("Buttons, Tips, TimeToHideTip", buttons, tips, timeToHideTip); }

void ToolTips::OnCreated() {
  // Buttons and tips are paired by index. With unequal lists no handler is added at all, so the
  // loop below never reads past the end of tips.
  if (buttons.size() != tips.size()) return Platform::Log::Error("There must be a tip for each button!");
  for (size_t i = 0; i < buttons.size(); ++i) {
    const auto tip = tips[i];
    // The tip is captured by value, since the local is gone when the button is pressed.
    buttons[i]->DownEvent.Add({this, [this, tip](IAnalyticButton&) { DownHandler(*tip); }});
    buttons[i]->ClickEvent.Add({this, [this, tip](IAnalyticButton&) { ClickHandler(*tip); }});
  }
}

// Passing a tip spares it; with the default of nullptr every open tip is hidden.
void ToolTips::HideTips(const Foundation::AnimatedComponent* except) {
  for (const auto& tip : tips) {
    if (tip.Get() != except && tip->ShownOrShowing()) tip->Hide();
  }
}

// Pressing a button toggles its tip. The others are hidden first, and this one is left out of
// that, or it would look closed here and be shown again instead of hidden.
void ToolTips::DownHandler(Foundation::AnimatedComponent& tip) {
  // A countdown begun for an earlier tip would otherwise cut this one short.
  hiding.Stop();
  HideTips(&tip);
  if (tip.ShownOrShowing()) {
    tip.Hide();
  } else {
    tip.Show();
  }
}

// Comes after DownHandler has opened or closed the tip, at the end of the same tap. The countdown
// starts only if the tip was left open.
void ToolTips::ClickHandler(const Foundation::AnimatedComponent& tip) {
  // Keeps Update from taking the release that ends this tap for a touch elsewhere.
  shownThisFrame = true;
  if (tip.ShownOrShowing() && Running()) hiding = StartRoutine(HideLater());
}

Routine ToolTips::HideLater() {
  co_await Seconds(static_cast<float>(timeToHideTip));
  HideTips();
}

// The tap that has opened one is over only now.
void ToolTips::Update() {
  // The exchange reads the flag and clears it in one go, so it covers a single Update. If the
  // finger slides off the button, there is no click to set the flag, and the release hides the
  // tip.
  if (!std::exchange(shownThisFrame, false) && Input::Released()) HideTips();
}

// The player's tier

void Status::Describe(Fields& fields) {
  fields("ProgressBar, TotalPoints, SeeYourBenefits, VipStatusItems, CoinOffers", progressBar, totalPoints,
         seeYourBenefits, vipStatusItems, coinOffers);
}

void Status::OnCreated() {
  if (seeYourBenefits) seeYourBenefits->ClickEvent.Add({this, [this](IAnalyticButton&) { OnSeeYourBenefits(); }});
  for (const auto& offer : coinOffers) offer->ClickEvent.Add({this, [this](IAnalyticButton&) { OnCoinOffer(); }});
  // The store may get its coin section, or lose it, while this view exists. The call below covers
  // the state it has now.
  ICasinoModel::Instance()->CasinoStoreModel()->DataUpdateEvent.Add(this, &Status::ShowCoinOffers);
  ShowCoinOffers();
}

void Status::ShowCoinOffers() {
  const bool hasStore = ICasinoModel::Instance()->CasinoStoreModel()->HasSection(CasinoStoreSection::CoinStore);
  for (const auto& offer : coinOffers) Switch(offer, hasStore);
}

// From Diamond upwards the bar gives way to the plain total. Below that the bar shows the share of
// points reached.
void Status::SetVipProgress(VipLevel vipLevel, std::int64_t currentVipPoints, std::int64_t nextLevelVipPoints) {
  const std::string current = std::to_string(currentVipPoints);  // only coins have separators
  const bool isAtTheTop = vipLevel >= VipLevel::Diamond;
  if (progressBar) {
    progressBar->Owner().SetActive(!isAtTheTop);
    // Both numbers become float before the division, as whole numbers would give 0 until the goal
    // is reached. With 300 of 1200 points the bar stands at 0.25.
    progressBar->SetProgressBar(static_cast<float>(currentVipPoints) / static_cast<float>(nextLevelVipPoints));
    progressBar->SetProgressText("%DT%", current, true);
    progressBar->SetProgressText("%DT2%", std::to_string(nextLevelVipPoints), false);
  }
  if (totalPoints) {
    totalPoints->Owner().SetActive(isAtTheTop);
    totalPoints->SetText("{0}", current, true);
  }
  for (size_t i = 0; i < vipStatusItems.size(); ++i) Switch(vipStatusItems[i], i == static_cast<size_t>(vipLevel));
}

// The table

void VipTier::Describe(Fields& fields) {
  fields("Highlights, CoinPackagesText, InviteBonusText, VIPPointsText, EmailGiftsText", highlights, coinPackagesText,
         inviteBonusText, vipPointsText, emailGiftsText);
  fields("FriendsGiftsText, DailyBonusText, FreeCoinBonusText, FanPageBonusText", friendsGiftsText, dailyBonusText,
         freeCoinBonusText, fanPageBonusText);
}

// Text fields that are not set are passed over. Four of the numbers are written as percentages and
// four as multipliers, so a new field needs the right one of the two.
void VipTier::SetVipTier(const VipLevelData& levelData) {
  const auto write = [](const Ref<Foundation::TextFieldWrapper>& text, const std::string& value) {
    if (text) text->SetText(value);
  };
  write(coinPackagesText, CasinoUtils::ConvertToPercentage(levelData.CoinPurchaseIncrease));
  write(inviteBonusText, CasinoUtils::ConvertToMultiplier(levelData.AcceptedInviteIncrease));
  write(vipPointsText, CasinoUtils::ConvertToMultiplier(levelData.VipExperienceIncrease));
  write(emailGiftsText, CasinoUtils::ConvertToMultiplier(levelData.MarketingEmailGiftIncrease));
  write(friendsGiftsText, CasinoUtils::ConvertToPercentage(levelData.FriendGiftIncrease));
  write(dailyBonusText, CasinoUtils::ConvertToPercentage(levelData.DailyBonusWinningsIncrease));
  write(freeCoinBonusText, CasinoUtils::ConvertToPercentage(levelData.PeriodicBonusIncrease));
  write(fanPageBonusText, CasinoUtils::ConvertToMultiplier(levelData.FanPageGiftIncrease));
}

void VipTier::ShowHighlight(bool show) {
  for (const auto& highlight : highlights) Switch(highlight, show);
}

void Rewards::Describe(Fields& fields) {
  fields("BlackDiamondMask, PageAnimator, Pager, PagerNext, PagerPrevious, ToolTips, VipTiers", blackDiamondMask,
         pageAnimator, pager, pagerNext, pagerPrevious, toolTips, vipTiers);
}

void Rewards::OnCreated() {
  for (size_t i = 0; i < pager.size(); ++i) {
    // The index is captured by value: the button at place i opens page i, counted from 0.
    pager[i]->ClickEvent.Add({this, [this, i](IAnalyticButton&) { GoToPage(static_cast<int>(i)); }});
  }
  if (pagerNext) pagerNext->ClickEvent.Add({this, [this](IAnalyticButton&) { GoToPage(currentPage + 1); }});
  if (pagerPrevious) pagerPrevious->ClickEvent.Add({this, [this](IAnalyticButton&) { GoToPage(currentPage - 1); }});
}

// It begins with the page of the player. That is right as long as each page holds as many tiers as there are pages.
void Rewards::OnEnabled() {
  // With 3 pages, a tier of value 4 gives 4 / 3 = 1, the second page. Without pages the division
  // is avoided, and GoToPage then refuses page 0.
  GoToPage(pager.empty() ? 0 : static_cast<int>(currentVipLevel) / static_cast<int>(pager.size()));
}

// Keeps the tier for OnEnabled and GoToPage, which choose the page and the mask by it. The page
// itself is not turned here.
void Rewards::SetVipLevel(VipLevel level) {
  currentVipLevel = level;
  for (size_t i = 0; i < vipTiers.size(); ++i) vipTiers[i]->ShowHighlight(i == static_cast<size_t>(level));
}

void Rewards::SetVipRewardsData(const IVipRewardsModel& model) {
  const std::vector<VipLevelData> levels = model.VipLevelData();
  // The shorter list sets the limit. Before the table has arrived levels is empty, and the tiers
  // keep their texts.
  for (size_t i = 0; i < std::min(levels.size(), vipTiers.size()); ++i) vipTiers[i]->SetVipTier(levels[i]);
}

void Rewards::GoToPage(int page) {
  const int last = static_cast<int>(pager.size()) - 1;
  // Refuses a page that does not exist before anything is changed. With no pager last is -1, so no
  // page passes.
  if (page < 0 || page > last) return;
  currentPage = page;
  for (int i = 0; i <= last; ++i) Allow(pager[static_cast<size_t>(i)], i != page);
  // Pages count from 0 here but from 1 in the names of the animations: page 0 plays
  // "VipRewards_Page1".
  if (pageAnimator) pageAnimator->Play("VipRewards_Page" + std::to_string(page + 1));
  Allow(pagerNext, page < last);
  Allow(pagerPrevious, page > 0);
  // The mask belongs to the last page only, and to players of any tier but BlackDiamond.
  Switch(blackDiamondMask, currentVipLevel != VipLevel::BlackDiamond && page == last);
  // A tip left open would explain something on the page just left.
  if (toolTips) toolTips->HideTips();
}

// The host

void CasinoHost::Describe(Fields& fields) {
  fields("EmailCasinoHost, EmailCasinoHostText, Diamond, BlackDiamond", emailCasinoHost, emailCasinoHostText, diamond,
         blackDiamond);
}

void CasinoHost::OnCreated() {
  if (emailCasinoHostText) emailCasinoHostText->SetText(Integration::AppSettings::deployment.CasinoHostEmail);
  if (emailCasinoHost) emailCasinoHost->DownEvent.Add({this, [](IAnalyticButton&) { Write(); }});
}

void CasinoHost::SetVipLevel(VipLevel level) {
  // Below Diamond neither picture is touched.
  if (level < VipLevel::Diamond) return;
  Switch(diamond, level == VipLevel::Diamond);
  Switch(blackDiamond, level == VipLevel::BlackDiamond);
}

// Opens a mail to the host with the player's account id as its text. The id is escaped, because a
// character such as & would otherwise end the body early.
void CasinoHost::Write() {
  const std::string account = ICasinoModel::Instance()->PlayerModel()->AccountId();
  Platform::Device::OpenLink("mailto:" + Integration::AppSettings::deployment.CasinoHostEmail +
                             "?body=" + ExternalServicesUtils::EscapeForLink(account));
}

// The popup

void VipRewardsPopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields("CasinoHost, CasinoHostTab, CasinoHostTabLock, Rewards, RewardsTab, Status, StatusTab", casinoHost,
         casinoHostTab, casinoHostTabLock, rewards, rewardsTab, status, statusTab);
}

// The models are fetched here because OnEnabled and the handlers use them without asking whether
// they are there. The views status and rewards must be set too, while the host's tab and the tab
// buttons may be missing.
void VipRewardsPopup::OnCreated() {
  playerModel = ICasinoModel::Instance()->PlayerModel();
  vipRewardsModel = ICasinoModel::Instance()->VipRewardsModel();
  const auto on = [this](const Ref<Foundation::AnalyticButton>& tab, void (VipRewardsPopup::*open)()) {
    if (tab) tab->ClickEvent.Add({this, [this, open](IAnalyticButton&) { (this->*open)(); }});
  };
  on(statusTab, &VipRewardsPopup::StatusTabClickHandler);
  on(rewardsTab, &VipRewardsPopup::RewardsTabClickHandler);
  on(casinoHostTab, &VipRewardsPopup::CasinoHostTabClickHandler);
  // The popup does not know what is on offer. VipRewardsPopupController listens to this event,
  // queues the offer and hides the popup.
  status->OnCoinOffer.Add({this, [this] { CoinOfferClickEvent(); }});
  status->OnSeeYourBenefits.Add(this, &VipRewardsPopup::RewardsTabClickHandler);
  PopupComponent::OnCreated();
}

void VipRewardsPopup::OnEnabled() {
  PopupComponent::OnEnabled();
  // Paired with the removal in OnDisabled, so a popup out of use is not updated. It may have
  // missed changes meanwhile, which is why both handlers are then called by hand.
  playerModel->DataUpdateEvent.AddUnique(this, &VipRewardsPopup::PlayerModelUpdateHandler);
  vipRewardsModel->DataUpdateEvent.AddUnique(this, &VipRewardsPopup::VipRewardsUpdateHandler);
  PlayerModelUpdateHandler();
  VipRewardsUpdateHandler();
  // Comes last, so that the popup starts on the status tab with its data already filled in.
  StatusTabClickHandler();
}

void VipRewardsPopup::OnDisabled() {
  PopupComponent::OnDisabled();
  playerModel->DataUpdateEvent.Remove(this, &VipRewardsPopup::PlayerModelUpdateHandler);
  vipRewardsModel->DataUpdateEvent.Remove(this, &VipRewardsPopup::VipRewardsUpdateHandler);
}

void VipRewardsPopup::PlayerModelUpdateHandler() {
  const VipLevel level = playerModel->VipLevel();
  // The lock is there just as long as CasinoHostTabClickHandler would refuse to open the tab.
  if (casinoHostTabLock) casinoHostTabLock->Owner().SetActive(!playerModel->CasinoHostAvailable());
  if (casinoHost) casinoHost->SetVipLevel(level);
  rewards->SetVipLevel(level);
  // The goal is what the tier above requires: for a tier of value 2, row 3 is read. Above the
  // highest tier the model gives its last row again.
  const VipLevelData next = vipRewardsModel->GetVipDataByLevel(static_cast<int>(level) + 1);
  status->SetVipProgress(level, playerModel->VipExperience(), next.VipExperienceRequired);
}

void VipRewardsPopup::VipRewardsUpdateHandler() { rewards->SetVipRewardsData(*vipRewardsModel); }

// Shows the given view and hides the other two, telling them apart by address. The button of the
// open tab is not allowed, those of the others are. A view that is not set is skipped together
// with its button.
void VipRewardsPopup::Open(const Component& view) {
  const auto show = [&](const auto& tab, const auto& button) {
    if (!tab) return;
    Allow(button, tab.Get() != &view);
    tab->Owner().SetActive(tab.Get() == &view);
  };
  show(status, statusTab);
  show(rewards, rewardsTab);
  show(casinoHost, casinoHostTab);
}

void VipRewardsPopup::StatusTabClickHandler() { Open(*status); }
// Reached from the tab and also from the button for the benefits on the status view.
void VipRewardsPopup::RewardsTabClickHandler() { Open(*rewards); }
void VipRewardsPopup::CasinoHostTabClickHandler() {
  // The button stays allowed while the host is locked, so the press has to be checked here.
  if (casinoHost && playerModel->CasinoHostAvailable()) Open(*casinoHost);
}

}  // namespace Vorq::Casino::Vip

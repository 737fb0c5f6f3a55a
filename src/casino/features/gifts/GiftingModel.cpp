/*
 * Keeps the lists of gifts to collect, of help and of friends in step with the server's messages,
 * and decides which rows the player may take. UpdateData picks a path by the command; the paths
 * that alter rows end in Changed, which works out again what can be selected, counts the gifts and
 * tells the listeners. Rows sent off by the player wait in awaited until an answer settles them,
 * or an error, a timeout or a full refresh lets them go.
 */
#include "GiftingModel.h"

#include "base/AppSettings.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/play/Machines.h"
#include "base/commands/players/Gifts.h"
#include "base/commands/players/Referrals.h"
#include "base/commands/rewards/MysteryBonus.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IntegratedAdsUtils.h"
#include "foundation/formats/CasinoUtils.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Kind = GiftListItemType;

static const ModelFor<IGiftingModel, GiftingModel> model;

static constexpr double patience = 10;  // seconds in which the server has to answer

// What the rows say

static std::string Coins(std::int64_t amount) {
  return "<sprite name=\"Coin\">" + Integration::CoinUtils::ConvertNumberToCoinString(amount) + " free coins!";
}
std::string SendGiftModel::Description() const { return CasinoUtils::ConvertNumberToRankString(Index); }
std::string CollectCasinoGiftModel::Description() const { return "Sent you " + Casino::Coins(Coins); }
std::string CollectMysteryBonusGiftModel::Description() const { return "You earned " + Casino::Coins(Coins); }
std::string CollectFriendGiftModel::Description() const { return "Sent you " + Casino::Coins(Coins); }
std::string CollectHelpModel::Description() const { return "Helped you with " + Casino::Coins(Coins); }

// The lists

static std::int64_t Now() { return ICasinoModel::Instance()->ServerTime(); }

static Counted<BaseFriendListItemModel> Find(const GiftList& list, const std::string& itemId) {
  const auto found = std::ranges::find_if(list, [&](const auto& item) { return item->ItemId == itemId; });
  return found == list.end() ? nullptr : *found;
}
static size_t Remove(GiftList& list, const std::string& itemId) {
  return std::erase_if(list, [&](const auto& item) { return item->ItemId == itemId; });
}
// Counts for what the player may take in a day.
static bool IsLimited(const BaseFriendListItemModel& item) {
  return item.Type == Kind::CollectCasinoGift || item.Type == Kind::CollectFriendGift || item.Type == Kind::CollectHelp;
}
static Counted<BaseFriendListItemModel> CasinoGiftIn(const GiftList& list) {
  const auto found = std::ranges::find(list, Kind::CollectCasinoGift, [](const auto& item) { return item->Type; });
  return found == list.end() ? nullptr : *found;
}

void GiftingModel::OnStarted() {
  DataExpirationModel::OnStarted();
  // The casino's row is made once here. Later code fills and blanks it instead of removing it, so
  // that AddGift finds it again.
  const auto casinoGift = MakeCounted<CollectCasinoGiftModel>();
  casinoGift->DisplayName = Integration::AppSettings::AppName();
  collectGiftList.insert(collectGiftList.begin(), casinoGift);
  const auto casino = ICasinoModel::Instance();
  casino->NetworkDataErrorEvent.Add(this, &GiftingModel::ReplyErrorHandler);
  casino->PlayerModel()->FacebookLoginEvent.Add(this, &GiftingModel::Changed);
  casino->PlayerModel()->FacebookLogoutEvent.Add(this, &GiftingModel::Changed);
}

void GiftingModel::Sort() {
  const auto place = [](const auto& item) { return std::pair(item->Type, item->Index); };
  std::ranges::stable_sort(collectGiftList, {}, place);
  std::ranges::stable_sort(helpList, {}, place);
}

void GiftingModel::CountGifts() {
  const auto services = IExternalServicesManager::Instance();
  const bool isAmongFriends = services && services->FacebookLoggedIn();
  auto count = std::ranges::count_if(collectGiftList, [&](const auto& item) {
    return item->CanSelect && (isAmongFriends || ComesFromTheCasino(*item));
  });
  if (isAmongFriends)
    count += std::ranges::count_if(helpList, [](const auto& item) { return item->Type != Kind::AskForHelp; });
  // exchange stores the new number and hands back the old, so the badge is set only when they
  // differ: from 3 to 3 nothing is sent.
  if (std::exchange(availableGifts, static_cast<int>(count)) != count && services) {
    services->PushNotificationsSetBadge(availableGifts);
  }
}

// The order matters: CanSelect is settled first, since CountGifts reads it, and the event goes
// last so that listeners find everything worked out. The friends in sendGiftList are left out, as
// their CanSelect starts from the server's canGift and not from MayBeTaken.
void GiftingModel::Changed() {
  for (const GiftList* const list : {&collectGiftList, &helpList}) {
    for (const auto& item : *list) {
      // A row under way stays locked even if MayBeTaken would allow it, or the player could send
      // it twice.
      const bool isTaken = std::ranges::find(awaited, item, &Awaited::item) != awaited.end();
      item->CanSelect = !isTaken && MayBeTaken(*item);
    }
  }
  FindWhoCanBeThanked();
  if (!HasMysteryBonus()) {
    ICasinoModel::Instance()->WidgetModel()->RemoveWidgetTooltipFromQueue(WidgetType::Gifting);
  }
  CountGifts();
  DispatchDataUpdateEvent();
}

// Each friend gets one gift a day, however many he has sent.
void GiftingModel::FindWhoCanBeThanked() {
  for (const GiftList* const list : {&collectGiftList, &helpList}) {
    for (const auto& item : *list) {
      const auto gift = item.As<FriendsCoinsModel>();
      const auto sender = gift ? Find(sendGiftList, gift->GiftBackId) : nullptr;
      if (gift) gift->CanGiftBack = sender && sender->CanSelect;
    }
  }
}

// The server's news

void GiftingModel::UpdateData(const INetworkData& message) {
  using namespace ServerCommands;
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  // This part is read whatever the command is, and first, so that the branch below works on the
  // new lists.
  if (const INetworkData gifting = data["gifting"]) TakeGifting(gifting);
  const auto widgets = ICasinoModel::Instance()->WidgetModel();
  if (command == GiftReceived || command == HelpRequestReceived || command == InviteRewardReceived ||
      command == ReferralRewardReceived || command == MysteryBonusAchieved) {
    AddGift(data);
    Sort();
    Changed();
  } else if (command == CollectGifts) {
    TakeCollectReply(data);
  } else if (command == SendGifts || command == ServerCommands::AskForHelp || command == ServerCommands::SendHelp) {
    TakeResults(command, ChildrenOf(data["results"]));
    Changed();
  } else if (command == IntegratedAdReward) {
    TakeAdReward(data);
  } else if (command == ReturnToLobby) {
    // In the state DailyMysteryNew the tooltip was queued when the bonus came, so it isn't queued
    // again. After GetMachineInfo has set Disabled, the next return to the lobby queues it as
    // DailyMysteryCollect.
    if (!HasMysteryBonus() || toolTipState == GiftingToolTipState::DailyMysteryNew) return;
    toolTipState = GiftingToolTipState::DailyMysteryCollect;
    widgets->AddWidgetTooltipToQueue(WidgetType::Gifting, false);
  } else if (command == GetMachineInfo) {
    toolTipState = GiftingToolTipState::Disabled;
    widgets->RemoveWidgetTooltipFromQueue(WidgetType::Gifting);
  }
}

void GiftingModel::ForgetAccount() {
  awaited.clear();
  helpList.clear();
  sendGiftList.clear();
  std::erase_if(collectGiftList, [](const auto& item) { return item->Type != Kind::CollectCasinoGift; });
  ResetCasinoGift();
}

void GiftingModel::TakeGifting(const INetworkData& gifting) {
  giftsCollectedLimit = gifting["maxCollectsPerDay"].GetIntData();
  // The server tells what is left, not what was taken: with a limit of 20 and 5 left, 15 are
  // collected.
  giftsCollected = giftsCollectedLimit - gifting["numAllowedToCollect"].GetIntData();
  // Friends go before gifts: TakeFriends empties helpList, and the gifts then put their help rows
  // into it. The other way round those rows would be lost.
  if (const INetworkData friends = gifting["playingFriends"]) TakeFriends(ChildrenOf(friends));
  if (const INetworkData gifts = gifting["gifts"]) {
    awaited.clear();
    std::erase_if(collectGiftList, [](const auto& item) { return item->Type != Kind::CollectCasinoGift; });
    for (const INetworkData& gift : ChildrenOf(gifts)) AddGift(gift);
    Sort();
  }
  // Stands after the loop, so that a zero or missing number blanks even a casino gift just filled
  // in.
  if (ValueOr(gifting["numCasinoGifts"], 0) == 0) ResetCasinoGift();
  Changed();
}

static void Describe(BaseFriendListItemModel& item, const INetworkData& who, const char* id, const char* name,
                     const char* picture) {
  TakeValue(who[id], item.ItemId);
  TakeValue(who[name], item.DisplayName);
  TakeValue(who[picture], item.ImageUrl);
  TakeValue(who["level"], item.UserLevel);
  TakeValue(who["vipLevel"], item.UserVIPTier);
}

void GiftingModel::TakeFriends(const std::vector<INetworkData>& friends) {
  helpList.clear();
  // The old rows are kept to carry over the player's ticks by id. A friend who was ticked but
  // can't get a gift any more loses his tick.
  const GiftList before = std::exchange(sendGiftList, {});
  for (const INetworkData& each : friends) {
    const auto gift = MakeCounted<SendGiftModel>();
    Casino::Describe(*gift, each, "fbId", "name", "avatarUrl");
    gift->CanSelect = ValueOr(each["canGift"], false);
    const auto known = Find(before, gift->ItemId);
    gift->Selected = gift->CanSelect && known && known->Selected;
    sendGiftList.push_back(gift);
    gift->Index = static_cast<int>(sendGiftList.size());
    // One friend may thus have two rows with the same id, one in each list; Settle tells them
    // apart by type.
    if (!ValueOr(each["canAskForHelp"], false)) continue;
    const auto help = MakeCounted<AskForHelpModel>();
    Casino::Describe(*help, each, "fbId", "name", "avatarUrl");
    help->CanSelect = true;
    helpList.push_back(help);
  }
}

// Item decides at compile time which extra fields are read, so a type without such a field still
// compiles.
template <class Item>
void GiftingModel::Add(GiftList& list, const INetworkData& gift) {
  if (Find(list, TextOf(gift["id"]))) return;  // the server may say it again
  const auto item = MakeCounted<Item>();
  Casino::Describe(*item, gift, "id", "fromName", "fromAvatarUrl");
  TakeValue(gift["coins"], item->Coins);
  if constexpr (std::derived_from<Item, FriendsCoinsModel>) item->GiftBackId = TextOf(gift["fromFbId"]);
  if constexpr (std::derived_from<Item, ReferralRewardAcceptedModel>) item->Message = TextOf(gift["message"]);
  if constexpr (std::same_as<Item, CollectMysteryBonusGiftModel>) {
    item->CollectTime = gift["collectTime"].GetLongData();
    item->ExpiryTime = gift["expiryTime"].GetLongData();
  }
  list.push_back(item);
}

void GiftingModel::AddGift(const INetworkData& gift) {
  const std::string type = TextOf(gift["type"]);
  if (type == Gift) {
    Add<CollectFriendGiftModel>(collectGiftList, gift);
  } else if (type == HelpGift) {
    Add<CollectHelpModel>(helpList, gift);
  } else if (type == HelpRequest) {
    Add<SendHelpModel>(helpList, gift);
  } else if (type == InviteReward) {
    Add<CollectInviteRewardModel>(collectGiftList, gift);
  } else if (type == InviteAcceptedReward) {
    Add<CollectInviteAcceptedRewardModel>(collectGiftList, gift);
  } else if (type == ReferralRewardAccepted && TextOf(gift["message"]) == "ShareJackpot") {
    // Must stand before the plain ReferralRewardAccepted, which would otherwise take the jackpots
    // too.
    Add<CollectShareJackpotModel>(collectGiftList, gift);
  } else if (type == ReferralRewardAccepted) {
    Add<CollectShareWinModel>(collectGiftList, gift);
  } else if (type == MysteryBonus) {
    AddMysteryBonus(gift);
  } else if (const auto row = CasinoGiftIn(collectGiftList); row && type == CasinoGift) {
    // No row is added: the standing one takes the new values, and Changed may then unlock it, now
    // that it has an id.
    TakeValue(gift["coins"], row->Coins);
    TakeValue(gift["fromName"], row->DisplayName);
    TakeValue(gift["id"], row->ItemId);
  }
}

// It doesn't wait for ever.
void GiftingModel::AddMysteryBonus(const INetworkData& gift) {
  // With a collectTime of 100 and an expiryTime of 200: at 50 the bonus is listed and waits for
  // 100, with no tooltip; at 150 it waits for 200 and the tooltip is queued; at 200 it isn't added
  // at all.
  const std::int64_t now = Now(), begin = gift["collectTime"].GetLongData(), end = gift["expiryTime"].GetLongData();
  if (now >= end || Find(collectGiftList, TextOf(gift["id"]))) return;
  Add<CollectMysteryBonusGiftModel>(collectGiftList, gift);
  AwaitChange(now < begin ? begin : end);
  if (now < begin) return;
  toolTipState = GiftingToolTipState::DailyMysteryNew;
  ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::Gifting, false);
}

void GiftingModel::AwaitChange(std::int64_t time) {
  // One time serves for all bonuses, so the earliest wins: 300 gives way to 200, and 400 then
  // changes nothing.
  if (!dataExpiryTime || time < *dataExpiryTime) dataExpiryTime = time;
}

void GiftingModel::HandleDataExpiration() {
  const std::int64_t now = Now();
  // AwaitChange accepts only an earlier time, so the one that has passed must be cleared first, or
  // no later one could replace it.
  dataExpiryTime.reset();
  std::erase_if(collectGiftList, [now](const auto& item) {
    const auto bonus = item.template As<CollectMysteryBonusGiftModel>();
    return bonus && now >= bonus->ExpiryTime;
  });
  for (const auto& item : collectGiftList) {
    const auto bonus = item.As<CollectMysteryBonusGiftModel>();
    if (bonus) AwaitChange(now < bonus->CollectTime ? bonus->CollectTime : bonus->ExpiryTime);
  }
  Changed();
}

// What becomes of gifts that were taken

void GiftingModel::ResetCasinoGift() {
  const auto gift = CasinoGiftIn(collectGiftList);
  if (!gift) return;
  gift->CanSelect = false;
  gift->Coins = 0;
  // With an empty id MayBeTaken says no, so the next Changed doesn't unlock the row.
  gift->ItemId.clear();
}

bool GiftingModel::Collected(const INetworkData& result) {
  const std::string id = TextOf(result["giftId"]);
  const bool success = ValueOr(result["success"], false);
  Settle(id, false, success);
  if (!success) return false;
  const auto item = Find(collectGiftList, id);
  if (item && item->Type == Kind::CollectCasinoGift) {
    ResetCasinoGift();
  } else {
    Remove(collectGiftList, id);
  }
  // True only if there was a row to take: item still holds one just removed, while a repeated
  // answer finds nothing in either list.
  return Remove(helpList, id) > 0 || item;
}

// An answer that comes twice brings its coins once.
void GiftingModel::TakeCollectReply(const INetworkData& data) {
  // If the server doesn't say, the count stays as it was: with a limit of 20 and 15 collected, 5
  // are allowed and 15 stay collected.
  const int allowed = ValueOr(data["numAllowedToCollect"], giftsCollectedLimit - giftsCollected);
  giftsCollected = giftsCollectedLimit - allowed;
  const std::vector<INetworkData> results = ChildrenOf(data["results"]);
  bool isNews = results.empty();
  // |= calls Collected for each result, where || would stop calling it after the first news and
  // leave the other rows untouched.
  for (const INetworkData& result : results) isNews |= Collected(result);
  Sort();
  if (isNews && allowed > 0) GiftCollectedEvent();
  Changed();
}

void GiftingModel::TakeResults(const std::string& command, const std::vector<INetworkData>& results) {
  const bool areGifts = command == ServerCommands::SendGifts;
  for (const INetworkData& result : results) {
    const std::string id = TextOf(result[command == ServerCommands::SendHelp ? "giftId" : "fbId"]);
    const bool success = ValueOr(result["success"], false);
    Settle(id, areGifts, success);
    if (!success) continue;
    if (!areGifts) {
      Remove(helpList, id);
    } else if (const auto gifted = Find(sendGiftList, id)) {
      // The friend stays in the list, only locked, while a help row that is done with is removed.
      gifted->CanSelect = gifted->Selected = false;
    }
  }
}

void GiftingModel::TakeAdReward(const INetworkData& data) {
  if (IntegratedAdsUtils::TryGetAdType(data) != AdType::GiftCollect || TextOf(data["state"]) != "Granted") return;
  const std::string id = TextOf(data["item"]);
  const auto item = Find(collectGiftList, id);
  if (item && item->Type == Kind::CollectCasinoGift) {
    ResetCasinoGift();
  } else if (!Remove(collectGiftList, id)) {
    Remove(helpList, id);
  }
  // No remaining number is read here, so the count goes up by one; once the limit is reached,
  // Changed locks the rows that it applies to.
  ++giftsCollected;
  Changed();
}

// Answers that do not come, or refuse

void GiftingModel::AwaitAnswer(const GiftList& items) {
  for (const auto& item : items) {
    item->CanSelect = false;
    // Asked at second 100, a row waits until 110. The tick is cleared but remembered, so that
    // GiveBack can restore it.
    awaited.push_back({item, Clock::RealNow() + patience, std::exchange(item->Selected, false)});
  }
}

// With the last gift of the day, the others wait for tomorrow: nobody watches a film for one that he will not get.
bool GiftingModel::MayBeTaken(const BaseFriendListItemModel& item) const {
  if (const auto bonus = dynamic_cast<const CollectMysteryBonusGiftModel*>(&item)) return bonus->IsOpen(Now());
  // An empty id marks a casino row with nothing in it. Rewards for invitations and requests for
  // help pass even when the limit is reached, and so does the bonus above.
  return !item.ItemId.empty() && !(IsLimited(item) && GiftsCollectedLimitReached());
}

void GiftingModel::GiveBack(const Awaited& refused) const {
  // Asked again, since the limit may have been reached while the row waited. Changed doesn't
  // unlock friends in sendGiftList, so they depend on this line or on a new list.
  refused.item->CanSelect = MayBeTaken(*refused.item);
  refused.item->Selected = refused.selected;
}

// A friend may be asked for help and be sent a gift at the same time.
void GiftingModel::Settle(const std::string& itemId, bool isSentGift, bool success) {
  std::erase_if(awaited, [&](const Awaited& each) {
    const bool isIt = each.item->ItemId == itemId && (each.item->Type == Kind::SendGift) == isSentGift;
    if (isIt && !success) GiveBack(each);
    return isIt;
  });
}

// Changed has to wait until the freed rows are out of awaited, or it would lock them again. If
// none was freed the listeners hear nothing, so Update can call this each time.
void GiftingModel::Release(const std::function<bool(const Awaited&)>& isOver) {
  const size_t count = std::erase_if(awaited, [&](const Awaited& each) {
    const bool isFree = isOver(each);
    if (isFree) GiveBack(each);
    return isFree;
  });
  if (count > 0) Changed();
}

// What goes to friends, and not what comes from them.
static bool IsForFriends(const BaseFriendListItemModel& item) {
  return item.Type == Kind::SendGift || item.Type == Kind::AskForHelp;
}

void GiftingModel::GiveUpWaiting() {
  Release([](const Awaited& each) { return IsForFriends(*each.item); });
}

void GiftingModel::Update() {
  DataExpirationModel::Update();
  // A late success still counts: Settle finds nothing waiting then, but the row is looked up by id
  // in the lists.
  Release([](const Awaited& each) { return each.until <= Clock::RealNow(); });
}

// Only the command of the error is read, no ids, so each waiting row of that direction is given
// back: a failed CollectGifts also frees a waiting SendHelp row.
void GiftingModel::ReplyErrorHandler(const INetworkData& message) {
  using namespace ServerCommands;
  const std::string command = TextOf(message["command"]);
  if (command == SendGifts || command == ServerCommands::AskForHelp) {
    GiveUpWaiting();
  } else if (command == CollectGifts || command == ServerCommands::SendHelp) {
    Release([](const Awaited& each) { return !IsForFriends(*each.item); });
  }
}

}  // namespace Vorq::Casino

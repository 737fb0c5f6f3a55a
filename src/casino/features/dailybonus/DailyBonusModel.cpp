/*
 * Turns the server's daily bonus messages and the passing of time into one state: Collect when a
 * free turn is due, Countdown while the player waits, PowerUp while a paid turn is on offer
 * against the clock. UpdateData picks a handler by command, the handler writes into account, and
 * an event tells the popup. The inherited dataExpiryTime follows the end of the paid offer in
 * PowerUp and otherwise the next free turn, and HandleDataExpiration moves the state on from
 * there. Results stay in account until whoever shows them clears them.
 */
#include "DailyBonusModel.h"

#include "base/commands/rewards/DailyBonus.h"
#include "casino/services/IExternalServicesManager.h"

namespace Vorq::Casino {

using namespace ServerCommands;
using enum DailyBonusState;

static const ModelFor<IDailyBonusModel, DailyBonusModel> model;

static Ref<IEventQueueModel> Events() { return ICasinoModel::Instance()->EventQueueModel(); }
// Queued at the start and again when a free turn falls due; StartDailyBonusPowerUpCountdown takes
// the tooltip back while an offer runs.
static void RemindPlayer() {
  ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::DailyBonus, false);
}

void DailyBonusModel::OnStarted() {
  DataExpirationModel::OnStarted();
  RemindPlayer();
}

void DailyBonusModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == DailyBonusCollect) {
    // Set before the winning index is looked at, so a reply without one still uses up the free
    // turn. Such a reply stores no result and goes out as a network error, on which the popup
    // closes.
    account.currentState = Countdown;
    if (IsExpired()) dataExpiryTime.reset();  // of the next turn the server may tell later
    // Without a wedge the wheel cannot stop. What was won is in the account all the same.
    if (!data["delivered"]["winningIndex"]) return ICasinoModel::Instance()->NetworkDataErrorEvent(message);
    TakeResult(data["delivered"], DailyBonusType::Default);
  } else if (command == TriggerDailyBonusPurchase) {
    TakeOffer(data);
  } else if (command == PurchaseDailyBonus) {
    // The server may tell of it once more on a new line, for it cannot know what has arrived.
    const std::string id = TextOf(message["requestId"]);
    // The new id is stored in the same step that compares it. Ids "a", "a", "b" are taken, dropped
    // and taken. A message without an id is taken each time and leaves the remembered one alone.
    if (id.empty() || id != std::exchange(account.lastPurchase, id)) TakePurchase(data["delivered"]);
  } else if (command == DailyBonusWheelValuesUpdate) {
    TakeWheelValues(data);
  }
}

void DailyBonusModel::TakeResult(const INetworkData& delivered, DailyBonusType type) {
  DailyBonusResultData result;
  result.Type = type;
  TakeValue(delivered["total"], result.TotalCoinsWon);
  TakeValue(delivered["winningIndex"], result.WinIndex);
  TakeValue(delivered["vipBonusPercent"], result.VipBonusPercent);
  TakeValue(delivered["vipTotal"], result.VipBonusTotal);
  result.VipLevel = FromServerText(TextOf(delivered["vipLevel"]), VipLevel::Bronze);
  // A paid turn skips this block and keeps the defaults of DailyBonusResultData for the streak,
  // the friends and the share link.
  if (type == DailyBonusType::Default) {
    const auto services = IExternalServicesManager::Instance();
    result.FacebookConnected = services && services->FacebookLoggedIn();
    TakeValue(delivered["dailyStreak"], result.ConsecutiveDays);
    TakeValue(delivered["dailyStreakMax"], result.ConsecutiveDaysMaximum);
    TakeValue(delivered["dailyStreakTotal"], result.ConsecutiveDaysTotalBonus);
    TakeValue(delivered["playingFriends"], result.PlayingFriends);
    TakeValue(delivered["playingFriendsMax"], result.PlayingFriendsMaximum);
    TakeValue(delivered["playingFriendsEach"], result.PlayingFriendsBonusPerFriend);
    TakeValue(delivered["playingFriendsTotal"], result.PlayingFriendsTotalBonus);
    TakeValue(delivered["shareUrl"], result.ShareUrl);
  }
  // Stored before the event goes out: the free wheel's popup clears the stored result inside its
  // handler, and storing it afterwards would leave a result that has been shown already. The paid
  // popup ignores the event and reads the stored one later.
  account.resultData = result;
  DailyBonusCollectedEvent(result);
}

// With "suppressPopup" the offer waits behind the button, and its time runs already.
void DailyBonusModel::TakeOffer(const INetworkData& data) {
  const bool isSuppressed = ValueOr(data["suppressPopup"], false);
  const std::string product = TextOf(data["productType"]);
  const auto offer = Events()->GetQueuedEventByType(TriggerDailyBonusPurchase, false);
  if (isSuppressed) Events()->GetQueuedEventsByType(TriggerDailyBonusPurchase, true);
  // A countdown offer that is already held stays; a new one from TakeWheelValues does replace it.
  if (product == "DailyCountdown" && !account.countdownOfferPopupData) {
    account.countdownOfferPopupData = offer;
    LimitCountdownOffer();
  } else if (product == "DailyBonus") {
    account.powerUpPopupData = offer;
    if (isSuppressed) {
      // The server's own end is kept apart from the shortened one. StartDailyBonusPowerUpCountdown
      // prefers it to the duration, so opening the popup late does not lengthen the offer.
      account.powerUpServerExpiryTime = data["expiryTime"].GetLongData();
      SetPowerUpEnd(*account.powerUpServerExpiryTime);
      account.currentState = PowerUp;
    }
  }
  Events()->RemoveEventsOfType(TriggerDailyBonus);  // last: the queue moves on at once, perhaps to the offer
  DispatchDataUpdateEvent();
}

void DailyBonusModel::TakePurchase(const INetworkData& delivered) {
  // In the Login scene the offer and its queued events stay where they are; the result is taken
  // either way.
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() != ApplicationScene::Login) {
    account.powerUpPopupData = nullptr;
    Events()->RemoveEventsOfType(TriggerDailyBonusPurchase);
  }
  TakeResult(delivered, DailyBonusType::PowerUp);
  EndOffer();
  DispatchDataUpdateEvent();
}

void DailyBonusModel::TakeWheelValues(const INetworkData& data) {
  account.wheelValues = data["default"]["wheelAmounts"].GetLongArrayData();
  // Must be set before the calls below, for EndOffer, SetPowerUpEnd and LimitCountdownOffer all
  // read it.
  account.nextCollectTime = data["nextCollectTime"].GetLongData();
  const std::string before = std::exchange(account.lastKnownWheelValuesAccountId, TextOf(data["accountId"]));
  // The first message after a start or after ForgetAccount has no earlier id to compare with and
  // does not count as a change of player, so a running offer survives it.
  const bool isSomebodyElse = !before.empty() && before != account.lastKnownWheelValuesAccountId;
  if (account.currentState != PowerUp || isSomebodyElse) {
    EndOffer();
  } else {
    SetPowerUpEnd(*account.powerUpExpiryTime);  // the next free turn may come before that
  }
  if (const INetworkData offer = data["countdownOffer"]) {
    const auto event = MakeCounted<TriggerDailyBonusCountdownOfferEvent>();
    event->ParseData(offer);
    account.countdownOfferPopupData = event;
  }
  LimitCountdownOffer();
  DispatchDataUpdateEvent();
}

// It is good until the next free turn, also when the server does not repeat it.
void DailyBonusModel::LimitCountdownOffer() {
  const auto offer = account.countdownOfferPopupData.As<TriggerDailyBonusPowerUpEvent>();
  if (offer) offer->ExpiryTime = account.nextCollectTime.value_or(0);
}

// Nobody pays when the next free turn is due.
void DailyBonusModel::SetPowerUpEnd(std::int64_t time) {
  // With server time 1000 and an offer until 5000, a free turn at 3000 cuts the offer to 3000. A
  // free turn at 800 is past already and leaves 5000, as does one that is unknown.
  const std::int64_t next = account.nextCollectTime.value_or(0);
  if (next > ICasinoModel::Instance()->ServerTime()) time = std::min(time, next);
  dataExpiryTime = account.powerUpExpiryTime = time;
}

// The player waits for the next free turn again, and not for the end of what he has bought.
void DailyBonusModel::EndOffer() {
  account.powerUpServerExpiryTime.reset();
  account.powerUpExpiryTime.reset();
  dataExpiryTime = account.nextCollectTime;
  // A free turn due exactly now still counts as Countdown; HandleDataExpiration then makes it
  // Collect. Without a known time the state is Countdown with no end.
  const bool isFree = account.nextCollectTime && *account.nextCollectTime < ICasinoModel::Instance()->ServerTime();
  account.currentState = isFree ? Collect : Countdown;
}

void DailyBonusModel::StartDailyBonusPowerUpCountdown() {
  const auto offer = account.powerUpPopupData.As<TriggerDailyBonusPowerUpEvent>();
  // An end written into the offer marks it as started, so opening the popup again does not start
  // its time afresh.
  if (!offer || offer->ExpiryTime) return;
  account.currentState = PowerUp;
  ICasinoModel::Instance()->WidgetModel()->RemoveWidgetTooltipFromQueue(WidgetType::DailyBonus);
  // At server time 10000 a duration of 60000 gives 70000, which SetPowerUpEnd cuts to 50000 if the
  // next free turn comes then.
  SetPowerUpEnd(account.powerUpServerExpiryTime.value_or(ICasinoModel::Instance()->ServerTime() + offer->Duration));
  offer->ExpiryTime = *account.powerUpExpiryTime;
  DispatchDataUpdateEvent();
  StartDailyBonusPowerUpCountdownEvent(*account.powerUpExpiryTime);
}

void DailyBonusModel::HandleDataExpiration() {
  if (account.currentState == Collect) return;
  if (account.currentState == PowerUp) {
    EndOffer();
    // Without a known time EndOffer leaves a Countdown that nothing would end, so the wheel is
    // opened instead.
    if (!account.nextCollectTime) account.currentState = Collect;
  } else {
    account.currentState = Collect;
    RemindPlayer();
    // Nobody pays for a turn now.
    const auto offer = Events()->GetQueuedEventByType(TriggerDailyBonusPurchase, false);
    const auto turn = offer.As<TriggerDailyBonusPowerUpEvent>();
    if (turn && turn->IsForCountdown) Events()->RemoveEventsOfType(TriggerDailyBonusPurchase);
  }
  DispatchDataUpdateEvent();
}

}  // namespace Vorq::Casino

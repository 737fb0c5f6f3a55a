/*
 * Turns the server's messages into the current set of challenges, and derives from it what the
 * button announces, which reminders are due and when the next set is requested. UpdateData sorts
 * messages by command; a new set goes through TakeSet, which compares it with the former one
 * before overwriting the values kept for that. Listeners are told only after the state is
 * complete. Timers come back through TimeCompleteHandler, which tells them apart by id. When the
 * set runs out and no pause holds it, HandleDataExpiration forgets the expiry and asks for a
 * refresh.
 */
#include "DailyChallengesModel.h"

#include "base/commands/Session.h"
#include "base/commands/play/Challenges.h"
#include "base/commands/play/Machines.h"
#include "casino/model/TimeManager.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

using Integration::AssetData;

static const ModelFor<IDailyChallengesModel, DailyChallengesModel> model;

static constexpr char completeChallenges[] = "Complete your challenges for FREE COINS & Prizes!";
static constexpr char challengesAdded[] = "New challenges have been added! Check them out!";
static constexpr char challengeComplete[] = "Challenge Complete! Tap to collect your prize!";
static constexpr char challengesCompleted[] = "Thanks for playing! More challenges will be available soon.";
static constexpr char firstSessionReminder[] = "Tap here to check out your Daily Challenges today!";
static constexpr char hurry[] = "Pssst! You have unclaimed prizes! Don't let them disappear!";

std::array<DailyChallengesModel::Reminder, 5> DailyChallengesModel::Reminders() {
  // Each entry holds the seconds before expiry, the text for prizes not yet collected, and the
  // text for challenges not yet done.
  return {{{3600, "Don't forget to collect your unclaimed prizes! Time is running out!", completeChallenges},
           {1800, hurry, completeChallenges},
           {600, hurry, "Time is running out! Complete your remaining challenges!"},
           {300, "Hurry! Your free coins are going to disappear!", "Hurry! Complete your remaining challenges!"},
           {60, "Last Chance! Collect these free coins before they're gone forever!",
            "Last chance! Complete your remaining challenges!"}}};
}

// Places to visit

static constexpr const char* visitLocations[] = {"None",
                                                 "OpenBingoStore",
                                                 "OpenCoinStore",
                                                 "OpenDiamondStore",
                                                 "OpenPetStore",
                                                 "OpenHighLimitBingoStore",
                                                 "OpenHighLimitCoinStore",
                                                 "OpenHighLimitDiamondStore",
                                                 "OpenClassicRoom",
                                                 "OpenHighLimitRoom",
                                                 "OpenLobbyRoom",
                                                 "OpenTournamentRoom",
                                                 "OpenPetRoom",
                                                 "OpenPetRoomPowerUps"};

// The position in the table is the enum value, so "OpenCoinStore" gives 2, and the table must keep
// the order of the enum. Unknown text gives 0, the place of "None".
DailyChallengeVisitLocation DailyChallengeVisitLocations::ConvertVisitLocationStringToEnum(const std::string& text) {
  const auto found = std::ranges::find(visitLocations, text);
  const bool isKnown = found != std::end(visitLocations);
  return static_cast<DailyChallengeVisitLocation>(isKnown ? found - std::begin(visitLocations) : 0);
}
std::string DailyChallengeVisitLocations::ConvertVisitLocationEnumToString(DailyChallengeVisitLocation location) {
  const auto place = static_cast<size_t>(location);
  return visitLocations[place < std::size(visitLocations) ? place : 0];
}

// The server's news

static std::int64_t Now() { return ICasinoModel::Instance()->ServerTime(); }

void DailyChallengesModel::OnStarted() {
  DataExpirationModel::OnStarted();
  ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &DailyChallengesModel::ReplyErrorHandler);
  TimeManager::OnTimeComplete.Add(this, &DailyChallengesModel::TimeCompleteHandler);
}

void DailyChallengesModel::UpdateData(const INetworkData& news) {
  using namespace ServerCommands;
  const std::string command = TextOf(news["command"]);
  if (command == DailyChallengesUpdate) {
    TakeSet(news["data"]);
    DispatchDataUpdateEvent();
  } else if (command == DailyChallengesAssets) {
    TakeAssets(news["data"]);
    DispatchDataUpdateEvent();
  } else if (command == DailyChallengesPopup) {
    initialLoad = true;
  } else if (command == GetMachineInfo) {
    RemindInFirstGame();
  } else if (command == ServerCommands::DailyChallengeCollect) {
    // The qualified name is needed: the class has a method of the same name, which would hide the
    // command.
    TaskCollected(news);
  } else if (command == ServerCommands::DailyChallengesCollect) {
    SetCollected(news);
  } else if (command == AuthenticateUser) {
    TakeBack();  // what was asked for may have got lost with the line
  }
}

void DailyChallengesModel::ForgetAccount() {
  set = confirmed = {};
  SetExpiryTime({});
  // A running AwaitResetTime finds this empty at its next look and ends without a reset, unless a
  // new set has brought another time by then.
  optionalResetTime.reset();
  collectedTask.clear();
  animationState.reset();
  lastExpiryTime = lastTasksCompleted = 0;
  isCollecting = initialized = initializedExtras = lastCompleted = messagePending = false;
}

static DailyChallenge ReadChallenge(const INetworkData& task) {
  DailyChallenge challenge;
  challenge.CoinAmount = task["reward"].GetLongData();
  challenge.Collected = task["rewardCollected"].GetBoolData();
  challenge.Completed = task["complete"].GetBoolData();
  TakeValue(task["description"], challenge.Description);
  TakeValue(task["machineId"], challenge.GameId);
  challenge.AdWatch = TextOf(task["type"]) == "TaskWatchAd";
  challenge.Icon = AssetData::FromId(TextOf(task["iconAssetId"]));
  challenge.LocationToVisit =
      DailyChallengeVisitLocations::ConvertVisitLocationStringToEnum(TextOf(task["visitLocation"]));
  // 45 becomes 0.45. The cast comes before the division, since 45 / 100 in integers would be 0.
  challenge.PercentCompleted = static_cast<float>(ValueOr(task["percentComplete"], 0)) / 100;
  TakeValue(task["progress"], challenge.Progress);
  if (const INetworkData product = task["skipProduct"]) challenge.SkipProduct = ProductData::FromServer(product);
  challenge.DailyChallengeId = task["id"].GetStringData();
  return challenge;
}

static DailyChallengeSet ReadSet(const INetworkData& data, DailyChallengeSetType type) {
  DailyChallengeSet set;
  set.SetType = type;
  set.CoinAmount = data["reward"].GetLongData();
  set.Collected = data["rewardCollected"].GetBoolData();
  set.Completed = data["complete"].GetBoolData();
  TakeValue(data["remainingAdditionalTasks"], set.RemainingExtraChallenges);
  TakeValue(data["streakMessage"], set.StreakIncreasedMessage);
  TakeValue(data["totalTasksCompletedToday"], set.TotalChallengesCompleted);
  TakeValue(data["hotStreak"], set.HotStreak);
  for (const INetworkData& task : ChildrenOf(data["tasks"])) set.DailyChallenges.push_back(ReadChallenge(task));
  set.DailyChallengesCollected = data["numTasksCollected"].GetIntData();
  set.DailyChallengesCompleted = data["numTasksComplete"].GetIntData();
  TakeValue(data["streakCount"], set.StreakCount);
  return set;
}

// What cannot be read changes nothing.
void DailyChallengesModel::TakeSet(const INetworkData& data) {
  // A message without setType keeps the current type; any name other than "Additional" counts as
  // original.
  auto type = set.SetType;
  if (const INetworkData name = data["setType"]) {
    type = TextOf(name) == "Additional" ? DailyChallengeSetType::Additional : DailyChallengeSetType::Original;
  }
  DailyChallengeSet newSet = ReadSet(data, type);
  const std::int64_t expiry = data["expiryTime"].GetLongData();
  // Only a message that names its type gets here. On the way back from an additional set, a state
  // kept for that set must not carry over, and clearing initializedExtras lets the next extras be
  // announced again.
  if (data["setType"] && !newSet.IsAdditional()) {
    if (set.IsAdditional()) skipAnimationStateOnUpdate = false;
    initializedExtras = false;
  }
  // The answer that leads from one set to the next may have got lost. What was shown of the last one is over, too.
  if (newSet.SetType != set.SetType && !skipAnimationStateOnUpdate) animationState.reset();
  // confirmed follows along, so a TakeBack after this restores the newest set and not the one from
  // before the collection. A pending single task is settled by this message, but isCollecting
  // stays until the collection of the whole set ends.
  set = confirmed = std::move(newSet);
  TakeValue(data["firstTimeUser"], firstTime);
  collectedTask.clear();

  // The order of these steps matters. ChooseMessage compares with the old dataExpiryTime, so it
  // runs before SetExpiryTime. The streak location and the animation state compare with the old
  // lastExpiryTime and initialized, which are therefore updated last.
  ChooseMessage(expiry);
  currentState = DailyChallengesState::InProgress;
  SetCurrentStreakLocation(expiry);
  UpdateExpiryPause();
  SetExpiryTime(expiry);
  // A kept state is spared for one update only, as the flag is cleared right after. Without any
  // state there is nothing to keep, so one is chosen regardless.
  if (!skipAnimationStateOnUpdate || !animationState) SetShowAnimationState();
  skipAnimationStateOnUpdate = false;

  optionalResetTime.reset();
  if (std::int64_t time; TakeValue(data["optionalResetTime"], time)) {
    optionalResetTime = time;
    // Whole seconds are rounded down: 90500 ms left start a timer of 90 s, half a second early,
    // and AwaitResetTime waits out the rest. A time already past still gets 1 s.
    resetTimer = TimeManager::AddListener(std::max(1.0f, static_cast<float>((time - Now()) / 1000)));
  }
  // ChooseMessage has used this by now. A tooltip setting that came with the assets thus overrules
  // the automatic streak tooltip for one set.
  initializedShowStreakTooltip = false;
  initialized = true;
  lastExpiryTime = expiry;
}

void DailyChallengesModel::TakeAssets(const INetworkData& data) {
  const auto read = [&](const char* key, const char* otherwise) {
    const std::string id = ValueOr(data[key], std::string(otherwise));
    // "casino_challenges/X" becomes "casino_dailychallenges/X"; an id already in the longer form
    // does not contain the searched text and stays as it is.
    return AssetData::FromId(ReplaceAll(id, "casino_challenges", "casino_dailychallenges"));
  };
  itemAssets[0][0] = read("taskAssetId", "");
  itemAssets[0][1] = read("taskSkipAssetId", "");
  itemAssets[1][0] = read("extraTaskAssetId", "casino_dailychallenges/ChallengeItem_Extra");
  itemAssets[1][1] = read("extraTaskSkipAssetId", "casino_dailychallenges/ChallengeItem_Extra_Skip");
  isUnderMaintenance = ValueOr(data["underMaintenance"], false);
  underMaintenanceMessage = TextOf(data["underMaintenanceMessage"]);
  if (TakeValue(data["showStreakTooltip"], showStreakTooltip)) initializedShowStreakTooltip = true;
}

// What the button says

void DailyChallengesModel::Announce(const std::string& text, Status state, bool countdown) {
  message = text;
  messageState = state;
  messagePending = true;
  showCountdown = countdown;
  ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::DailyChallenges, false);
}

void DailyChallengesModel::ChooseMessage(std::int64_t expiry) {
  // With a known expiry, only a later one means a new set. Without one, as after
  // HandleDataExpiration, the set is new if another was taken before; the very first is not.
  const bool isNewSet = dataExpiryTime ? *dataExpiryTime < expiry : initialized;
  initialLoad |= isNewSet;
  if (set.IsAdditional() && AnnounceExtras()) return;
  if (!set.IsAdditional() && isNewSet) return Announce(challengesAdded, Status::InProgress, false);

  // For an additional set this stays silent, but the branches below still record what has been
  // reached.
  const auto tell = [this](const char* text, Status state, bool countdown) {
    if (!set.IsAdditional()) Announce(text, state, countdown);
  };
  const bool isUnclaimed = set.DailyChallengesCollected < set.DailyChallengesCompleted;
  // Going from 2 completed to 3 announces a prize once; another update with 3 does not repeat it.
  if (isUnclaimed && (!initialized || lastTasksCompleted < set.DailyChallengesCompleted)) {
    lastTasksCompleted = set.DailyChallengesCompleted;
    tell(challengeComplete, Status::CollectAvailable, false);
  } else if (set.Collected && !(initialized && lastCompleted)) {
    lastCompleted = true;
    tell(challengesCompleted, Status::Collected, false);
  } else if (!initialized) {
    tell(completeChallenges, Status::InProgress, true);
  }
}

// True when they have just been offered, which the button shows without words.
bool DailyChallengesModel::AnnounceExtras() {
  if (set.RemainingExtraChallenges == 0) {
    ICasinoModel::Instance()->WidgetModel()->RemoveWidgetTooltipFromQueue(WidgetType::DailyChallenges);
    showStreakTooltip |= set.Collected && !initializedShowStreakTooltip;
    return false;
  }
  // The first call for a run of extras returns true and ends ChooseMessage; later ones return
  // false until an original set clears the flag.
  if (std::exchange(initializedExtras, true)) return false;
  showStreakTooltip |= !initializedShowStreakTooltip;
  Announce("", Status::InProgress, false);
  return true;
}

void DailyChallengesModel::RemindInFirstGame() {
  // The first machine loaded uses up the chance, even if the session count below then rules the
  // reminder out.
  const bool isFirst = std::exchange(showTooltipOnNextMachineLoad, false);
  if (!isFirst || ICasinoModel::Instance()->PlayerModel()->DailySessionCount() != 1) return;
  messagePending = true;
  showCountdown = false;
  message = firstSessionReminder;
  ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::DailyChallenges, true);
}

// Its end

void DailyChallengesModel::SetIsPopupOpen(bool isOpen) {
  isPopupOpen = isOpen;
  UpdateExpiryPause();
}

void DailyChallengesModel::UpdateExpiryPause() {
  // Any one of these holds the expiry back, so closing the popup is not enough while a prize is
  // unclaimed. In the Completed state neither branch may apply, and the pause stays as
  // CompletedDailyChallenges left it.
  if (isPopupOpen || set.IsUnclaimed() || isCollecting) {
    SetPauseDataExpiration(true);
  } else if (currentState == DailyChallengesState::InProgress) {
    SetPauseDataExpiration(false);
  }
}

void DailyChallengesModel::HandleDataExpiration() {
  if (PauseDataExpiration()) return;
  // Besides dropping the reminders, the empty expiry makes ChooseMessage treat the next set as
  // new.
  SetExpiryTime({});
  if (!lastCompleted && !set.IsAdditional()) {
    Announce(challengesCompleted, Status::Collected, false);
    DispatchDataUpdateEvent();
  }
  Integration::INetworkManager::Send(Integration::RefreshPromoRequest("Challenges"));
}

void DailyChallengesModel::SetExpiryTime(std::optional<std::int64_t> time) {
  dataExpiryTime = time;
  const std::int64_t secondsLeft = time ? (*time - Now()) / 1000 : 0;
  for (Reminder& reminder : reminders) {
    TimeManager::RemoveListener(std::exchange(reminder.timer, ""));
    // With 2000 s left, the reminder for 1800 starts in 200 s and the one for 60 in 1940 s, while
    // the one for 3600 gets a negative delay and no timer. Without an expiry no timer is started
    // at all.
    const std::int64_t delay = secondsLeft - reminder.seconds;
    if (delay >= 1) reminder.timer = TimeManager::AddListener(static_cast<float>(delay));
  }
}

void DailyChallengesModel::TimeCompleteHandler(const std::string& id) {
  // Reminders without a timer hold an empty id and would match an empty one below.
  if (id.empty()) return;
  if (id == resetTimer) {
    resetTimer.clear();
    resetCheck.Stop();
    resetCheck = StartRoutine(AwaitResetTime());
  }
  const auto reminder = std::ranges::find(reminders, id, &Reminder::timer);
  if (reminder == reminders.end()) return;
  reminder->timer.clear();
  // A collected set has nothing left to remind of, and additional sets get no reminders.
  if (set.Collected || set.IsAdditional()) return;
  Announce(set.IsUnclaimed() ? reminder->unclaimed : reminder->unfinished, Status::InProgress, true);
  DispatchDataUpdateEvent();
}

Routine DailyChallengesModel::AwaitResetTime() {
  while (optionalResetTime && Now() < *optionalResetTime) co_await Seconds(1);
  // Checked again because the wait also ends when the time has been withdrawn.
  if (optionalResetTime) ResetChallengesExpired();
}

std::string DailyChallengesModel::ExtraDailyChallengesBannerState() const {
  // The exact moment already counts as reached, just as in AwaitResetTime.
  return optionalResetTime && *optionalResetTime <= Now() ? "Message_Rotate" : "Default";
}

}  // namespace Vorq::Casino

/*
 * Books a collection in the local set before the server has confirmed it, and chooses the
 * animation and streak location that follow. Either kind of collection first keeps a copy of the
 * set and a deadline. The matching answer then settles it, while an error, a timeout or a new
 * login makes TakeBack restore the copy. One collection can be pending at a time, a single task or
 * the whole set. Animation states depend on the kind of the current set, so the set must be in
 * place first.
 */
#include "DailyChallengesModel.h"
#include "base/commands/play/Challenges.h"

// What the player collects, and what the popup shows then. It outlives the popup, which may be closed at any time.
namespace Vorq::Casino {

using Animation = DailyChallengeAnimationState;

static constexpr double secondsForAnswer = 10;

// Without an extra state, an additional set gets the original one too. Each call also rewrites the
// skip flag, so a later call with the default drops what an earlier one had asked for.
void DailyChallengesModel::SetCurrentAnimationState(Animation original, std::optional<Animation> extra,
                                                    bool skipOnUpdate) {
  skipAnimationStateOnUpdate = skipOnUpdate;
  animationState = extra && set.IsAdditional() ? *extra : original;
}

void DailyChallengesModel::ShowTasks() {
  if (firstTime) {
    SetCurrentAnimationState(Animation::ShowFirstTime, Animation::ShowFirstTimeExtra);
  } else {
    SetCurrentAnimationState(Animation::ShowDefault, Animation::ShowExtraDefault);
  }
}

void DailyChallengesModel::SetShowAnimationState() {
  using enum DailyChallengeAnimationState;
  const bool isDone = set.Completed && set.DailyChallengesCompleted == set.Size() &&
                      set.DailyChallengesCollected == set.DailyChallengesCompleted;
  // A prize or first-time state survives further updates while something is left to collect;
  // otherwise it would fall back to the default.
  const bool isKept = animationState && set.DailyChallengesCollected < set.Size() &&
                      (animationState == Collect || animationState == CollectExtra || animationState == ShowFirstTime ||
                       animationState == ShowFirstTimeExtra);
  if (isDone && set.Collected) {
    SetCurrentAnimationState(ShowComplete, ShowExtraComplete);
  } else if (isDone) {
    SetCurrentAnimationState(Collect, CollectExtra);
  } else if (!isKept) {
    ShowTasks();
  }
  // Overrides the choice above. The second case can hold only inside TakeSet, where the new expiry
  // is already stored but lastExpiryTime is still that of the former set.
  if (currentState == DailyChallengesState::Completed) {
    SetCurrentAnimationState(ShowDefault, ShowExtraDefault);
  } else if (initialized && dataExpiryTime && *dataExpiryTime > lastExpiryTime) {
    SetCurrentAnimationState(ShowComplete, ShowExtraComplete);
  }
}

void DailyChallengesModel::SetHideAnimationState() {
  using enum DailyChallengeAnimationState;
  switch (animationState.value_or(ShowDefault)) {
    case CollectExtraFinish:
    case CollectFinish:
    case ShowComplete:
    case ShowExtraComplete:
    case StreakOnFireCelebrationShow:
      return SetCurrentAnimationState(HideComplete, HideExtraComplete);
    case ShowFirstTime:
    case ShowFirstTimeExtra:
      return SetCurrentAnimationState(HideFirstTime, HideExtraFirstTime);
    case StreakIncreasedCelebrationShow:
      return SetCurrentAnimationState(StreakIncreasedCelebrationHide);
    default:
      return SetCurrentAnimationState(HideDefault, HideExtraDefault);
  }
}

void DailyChallengesModel::SetCurrentStreakLocation(std::int64_t expiry) {
  using enum DailyChallengeStreakLocation;
  streakLocation = set.IsAdditional() ? ExtraChallenges : DefaultChallenges;
  if (set.DailyChallengesCompleted == set.Size() && !isCollecting) {
    streakLocation = set.Collected ? Congratulations : NewChallengesAvailable;
  }
  if (currentState == DailyChallengesState::InProgress && initialized && lastExpiryTime < expiry) {
    streakLocation = NewChallengesAvailable;
  }
}

// The count grows at once. The server has the last word.
bool DailyChallengesModel::DailyChallengeCollect(const std::string& taskId) {
  if (!collectedTask.empty() || isCollecting) return false;
  // The copy must come before the counts change, or TakeBack would restore the raised numbers.
  confirmed = set;
  collectedTask = taskId;
  answerDue = Clock::RealNow() + secondsForAnswer;
  // With 6 challenges, all completed and 5 collected, this makes 6 and marks the set as collected.
  // With 4 completed and 3 collected, only the count moves.
  ++set.DailyChallengesCollected;
  if (set.DailyChallengesCompleted == set.Size()) set.Completed = true;
  if (set.DailyChallengesCollected == set.Size()) set.Collected = true;
  return true;
}

bool DailyChallengesModel::DailyChallengesCollect() {
  if (!collectedTask.empty() || std::exchange(isCollecting, true)) return false;
  confirmed = set;
  answerDue = Clock::RealNow() + secondsForAnswer;
  UpdateExpiryPause();
  return true;
}

bool DailyChallengesModel::IsNews(const INetworkData& reply) {
  const std::string id = TextOf(reply["requestId"]);
  // Only the last id is remembered: a, a, b gives true, false, true. A reply without an id passes
  // as news and leaves lastReply alone.
  return id.empty() || std::exchange(lastReply, id) != id;
}

void DailyChallengesModel::TaskCollected(const INetworkData& reply) {
  if (!IsNews(reply)) return;
  collectedTask.clear();
  // The last argument makes the next TakeSet keep this state instead of choosing a new one.
  SetCurrentAnimationState(Animation::Collect, Animation::CollectExtra, true);
  DispatchDataUpdateEvent();
  CollectedEvent(ValueOr(reply["data"]["coins"], std::int64_t{0}));
}

void DailyChallengesModel::SetCollected(const INetworkData& reply) {
  using enum DailyChallengeAnimationState;
  if (!IsNews(reply)) return;
  isCollecting = false;
  if (IsExpired()) SetPauseDataExpiration(false);
  streakLocation = IsExpired() ? DailyChallengeStreakLocation::NewChallengesAvailable
                               : DailyChallengeStreakLocation::Congratulations;
  // With a total of 6, an additional set gets CollectExtraReset while extra challenges remain and
  // StreakOnFireCelebrationShow when none do. An original set gets the streak celebration either
  // way, as do both kinds for totals from 1 to 5.
  if (set.TotalChallengesCompleted > 5) {
    SetCurrentAnimationState(StreakIncreasedCelebrationShow,
                             set.RemainingExtraChallenges > 0 ? CollectExtraReset : StreakOnFireCelebrationShow, true);
  } else if (set.TotalChallengesCompleted == 0) {
    SetCurrentAnimationState(ShowComplete);
  } else {
    SetCurrentAnimationState(StreakIncreasedCelebrationShow, {}, true);
  }
  CollectedEvent(ValueOr(reply["data"]["coins"], std::int64_t{0}));
}

void DailyChallengesModel::TakeBack() {
  // Update comes here on each run after the deadline, so nothing may happen when no collection is
  // pending.
  if (collectedTask.empty() && !isCollecting) return;
  collectedTask.clear();
  isCollecting = false;
  set = confirmed;
  SetCurrentAnimationState(Animation::ShowDefault, Animation::ShowExtraDefault);
  if (set.DailyChallengesCollected == set.Size()) SetShowAnimationState();
  UpdateExpiryPause();
  DispatchDataUpdateEvent();
}

void DailyChallengesModel::ReplyErrorHandler(const INetworkData& reply) {
  const std::string command = TextOf(reply["command"]);
  const bool isCollect =
      command == ServerCommands::DailyChallengeCollect || command == ServerCommands::DailyChallengesCollect;
  if (isCollect) TakeBack();
}

void DailyChallengesModel::Update() {
  DataExpirationModel::Update();
  if (Clock::RealNow() > answerDue) TakeBack();
}

void DailyChallengesModel::CompletedDailyChallenges() {
  if (pauseInteraction) return;
  isCollecting = false;
  if (set.Collected) {
    SetHideAnimationState();
    PlayAnimationEvent();
  } else if (IsExpired()) {
    currentState = DailyChallengesState::Completed;
    // Further calls return at the top until SetPauseInteraction clears this. Lifting the pause
    // below lets HandleDataExpiration get past its own check and ask for the next set.
    pauseInteraction = true;
    SetPauseDataExpiration(false);
  } else {
    currentState = DailyChallengesState::InProgress;
    ShowTasks();
    PlayAnimationEvent();
  }
}

}  // namespace Vorq::Casino

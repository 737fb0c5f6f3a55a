#pragma once

#include "casino/features/Feature.h"
#include "casino/model/features/IDailyChallengesModel.h"

namespace Vorq::Casino {

// Knows the set that the server has sent last, reminds the player of it, and asks for the next one when it has run out.
class DailyChallengesModel final : public DataExpirationModel, public virtual IDailyChallengesModel {
 public:
  // DailyChallengesModel.cpp: the set, and what is told of it

  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override;

  bool IsUnderMaintenance() const override { return isUnderMaintenance; }
  std::string UnderMaintenanceMessage() const override { return underMaintenanceMessage; }
  std::optional<std::int64_t> ExpiryTime() const override { return dataExpiryTime; }
  std::string Message() const override { return message; }
  DailyChallengeStatus State() const override { return messageState; }
  bool MessagePending() const override { return messagePending; }
  bool ShowCountdown() const override { return showCountdown; }
  void ClearMessage() override { messagePending = false; }
  std::string ExtraDailyChallengesBannerState() const override;
  Integration::AssetData ChallengeAssetData(DailyChallengeSetType type, bool hasSkip) const override {
    return itemAssets[type == DailyChallengeSetType::Additional][hasSkip];
  }
  bool FirstTime() const override { return firstTime; }
  void ClearFirstTime() override { firstTime = false; }
  bool InitialLoad() const override { return initialLoad; }
  void ClearInitialLoad() override { initialLoad = false; }
  bool ShowStreakTooltip() const override { return showStreakTooltip; }
  void ClearShowStreakTooltip() override { showStreakTooltip = false; }
  void SetIsPopupOpen(bool isOpen) override;
  bool PauseInteraction() const override { return pauseInteraction; }
  void SetPauseInteraction(bool pause) override { pauseInteraction = pause; }

  // DailyChallengesCollecting.cpp: what the player does with it, and what the popup shows then

  std::optional<DailyChallengeAnimationState> CurrentAnimationState() const override { return animationState; }
  DailyChallengeStreakLocation StreakLocation() const override { return streakLocation; }
  void SetShowAnimationState() override;
  void SetHideAnimationState() override;
  bool DailyChallengeCollect(const std::string& taskId) override;
  bool DailyChallengesCollect() override;
  void CompletedDailyChallenges() override;

 protected:
  void OnStarted() override;
  void Update() override;
  void HandleDataExpiration() override;

 private:
  using Status = DailyChallengeStatus;
  using AnimationState = DailyChallengeAnimationState;

  void TakeSet(const INetworkData& data);
  void TakeAssets(const INetworkData& data);
  void ChooseMessage(std::int64_t expiry);
  bool AnnounceExtras();
  void Announce(const std::string& text, Status state, bool countdown);
  void RemindInFirstGame();
  void UpdateExpiryPause();
  void SetExpiryTime(std::optional<std::int64_t> time);
  void TimeCompleteHandler(const std::string& id);
  Routine AwaitResetTime();

  void SetCurrentAnimationState(AnimationState original, std::optional<AnimationState> extra = {},
                                bool skipOnUpdate = false);
  void ShowTasks();
  void SetCurrentStreakLocation(std::int64_t expiry);
  void TaskCollected(const INetworkData& reply);
  void SetCollected(const INetworkData& reply);
  // An answer that comes twice brings its coins once.
  bool IsNews(const INetworkData& reply);
  void ReplyErrorHandler(const INetworkData& reply);
  // Nothing has come of it: all is as the server had said.
  void TakeBack();

  // The reminders before a set runs out, and their timers.
  struct Reminder {
    int seconds;
    const char *unclaimed, *unfinished;
    std::string timer = {};
  };
  static std::array<Reminder, 5> Reminders();
  std::array<Reminder, 5> reminders = Reminders();

  std::optional<std::int64_t> optionalResetTime;
  std::string resetTimer;
  RoutineHandle resetCheck;
  std::int64_t lastExpiryTime = 0;
  int lastTasksCompleted = 0;  // of which the player was told
  bool lastCompleted = false;  // the player was told, once for as long as the casino runs
  bool initialized = false, initializedExtras = false, initializedShowStreakTooltip = false;
  bool showTooltipOnNextMachineLoad = true;

  std::string message, underMaintenanceMessage;
  Status messageState = Status::InProgress;
  bool messagePending = false, showCountdown = false, isUnderMaintenance = false;
  bool firstTime = false, initialLoad = false, showStreakTooltip = false;
  Integration::AssetData itemAssets[2][2];  // of the additional ones, with a skip

  std::optional<AnimationState> animationState;
  bool skipAnimationStateOnUpdate = false;
  DailyChallengesState currentState = DailyChallengesState::InProgress;
  DailyChallengeStreakLocation streakLocation = {};
  bool isPopupOpen = false, isCollecting = false, pauseInteraction = false;

  DailyChallengeSet confirmed;  // by the server, before the player began to collect
  std::string collectedTask;    // that he collects
  double answerDue = 0;
  std::string lastReply;
};

}  // namespace Vorq::Casino

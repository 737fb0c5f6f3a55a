#pragma once

#include "RetentionIncentivePrize.h"
#include "casino/model/features/IRetentionIncentiveModel.h"
#include "casino/popups/PopupCTAComponent.h"

namespace Vorq::Casino {

// Plays the days of the calendar. What is asked for while the calendar cannot be seen yet comes when it can.
class RetentionIncentivePrizeAnimator final : public Component {
 public:
  void Describe(Fields& fields) override;
  void Play(const std::string& stateName);

  Event<> ShowRotatingMessagesEvent;

 protected:
  void OnEnabled() override { WaitIfNeeded(); }

 private:
  void WaitIfNeeded();
  Routine PlayWhenSeen();
  // What the clips tell.
  void ShowRotatingMessages() { ShowRotatingMessagesEvent(); }
  void DisablePrizesAnimator() { prizesAnimator->SwitchOn(false); }

  Ref<Animator> prizesAnimator;
  std::string animationToPlay;
  RoutineHandle waiting;
};

// Seven days with their presents. Today's can be collected; then the calendar moves on to tomorrow.
class RetentionIncentivePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override;

  using PopupCTAComponent::SetData;
  void SetData(const IRetentionIncentiveModel& model);
  // Today's present is collected, and seen.
  void GoToNextDay();

  Event<> CollectRewards;

 protected:
  void OnCreated() override;
  void ComponentShown() override;

 private:
  enum class DayAnimationState { FastForward, Show };

  Routine PlayIntro();
  void PlayPrizesAnimation(DayAnimationState state);
  void PlayDay(const char* state);
  void ShowRotatingMessages();
  void CollectClickHandler(Foundation::IAnalyticButton&);
  void FastForwardClickHandler(Foundation::IAnalyticButton&);

  std::vector<Ref<RetentionIncentivePrize>> days, bigPrizeMessages;
  Ref<RetentionIncentivePrize> tomorrowRewardMessage;
  Ref<Foundation::AnalyticButton> collectButton, fastForwardButton;
  Ref<RetentionIncentivePrizeAnimator> prizesAnimator;
  Ref<Animator> rotatingMessageAnimator;
  Ref<SceneObject> welcomeContainer, welcomeBackContainer;

  int consecutiveDays = 0;
  bool prizesAnimationPlayed = false;
  RoutineHandle intro;
};

}  // namespace Vorq::Casino

#pragma once

#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// A bar that keeps moving while the player waits. Nobody knows how long that is, so it slows down on the way and creeps
// on, until it is told to fill up.
class AnimatedProgressBar : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  using AnimatedComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;

  // Has the rest take so many seconds.
  void FillLoadingBar(float duration);
  void RestartProgress();
  void PauseProgress();
  void ResumeProgress();

  Event<> ProgressBarFilledEvent;

 protected:
  void ComponentShown() override;
  void ComponentHidden() override;

 private:
  void ProgressAnimationComplete() { ProgressBarFilledEvent(); }
  void ApplyFill();
  void StartThrottle();
  Routine ThrottleLoadingAnimation();
  void SetSpeed(float speed);

  float currentSpeed = 1;
  float fillDuration = 0;  // seconds; 0 while nobody has asked for it
  bool paused = false;
  RoutineHandle throttle;
};

}  // namespace Vorq::Casino

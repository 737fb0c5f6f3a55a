#include "AnimatedProgressBar.h"

namespace Vorq::Casino {

static const Registered<AnimatedProgressBar> registeredAnimatedProgressBar;

static constexpr char progressAnimation[] = "Progress";
static constexpr float throttleSteps = 14;
static constexpr float slowestSpeed = 0.024f;

void AnimatedProgressBar::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("ShowAnimationComplete", &AnimatedProgressBar::ComponentShown);
  fields("HideAnimationComplete", &AnimatedProgressBar::ComponentHidden);
  fields("ProgressAnimationComplete", &AnimatedProgressBar::ProgressAnimationComplete);
}

void AnimatedProgressBar::SetSpeed(float speed) {
  if (componentAnimator) componentAnimator->speed = speed;
}

void AnimatedProgressBar::Show(bool autoHide) {
  SetSpeed(1);
  AnimatedComponent::Show(autoHide);
}

void AnimatedProgressBar::Hide() {
  SetSpeed(1);
  AnimatedComponent::Hide();
}

void AnimatedProgressBar::ComponentShown() {
  AnimatedComponent::ComponentShown();
  RestartProgress();
  if (fillDuration > 0) ApplyFill();
}

void AnimatedProgressBar::ComponentHidden() {
  AnimatedComponent::ComponentHidden();
  fillDuration = 0;
}

void AnimatedProgressBar::RestartProgress() {
  if (!componentAnimator) return;
  currentSpeed = 1;
  SetSpeed(1);
  componentAnimator->Play(progressAnimation);
  componentAnimator->Advance(Clock::FrameTime());
  StartThrottle();
}

void AnimatedProgressBar::StartThrottle() {
  throttle.Stop();
  throttle = StartRoutine(ThrottleLoadingAnimation());
}

Routine AnimatedProgressBar::ThrottleLoadingAnimation() {
  const float pause = componentAnimator->CurrentState().length / throttleSteps;
  const float step = currentSpeed / throttleSteps;
  while (fillDuration <= 0 && currentSpeed > slowestSpeed) {
    co_await Seconds(pause);
    if (paused || fillDuration > 0) continue;
    currentSpeed = std::max(slowestSpeed, currentSpeed - step);
    SetSpeed(currentSpeed);
  }
}

void AnimatedProgressBar::FillLoadingBar(float duration) {
  fillDuration = duration;
  if (VisualState() == Foundation::ComponentState::Shown) ApplyFill();
}

void AnimatedProgressBar::ApplyFill() {
  if (!componentAnimator || componentAnimator->CurrentState().name != NameHash(progressAnimation)) return;
  throttle.Stop();
  const auto state = componentAnimator->CurrentState();
  const float rest = 1 - std::clamp(state.normalizedTime, 0.01f, 0.99f);
  currentSpeed = state.length * rest / fillDuration;
  SetSpeed(currentSpeed);
}

void AnimatedProgressBar::PauseProgress() {
  paused = true;
  SetSpeed(0);
}

void AnimatedProgressBar::ResumeProgress() {
  if (std::exchange(paused, false)) SetSpeed(currentSpeed);
}

}  // namespace Vorq::Casino

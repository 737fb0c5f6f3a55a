#pragma once

#include "games/core/steps/ICleanup.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// A step that plays an animation, of whatever kind, and leaves the animated object in a pose that doesn't depend on how
// the step ended.
class DelayedAnimationBase : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  enum class PlayType { Normal, FirstFrame, LastFrame };  // the others only show that frame

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  PlayType playType = PlayType::Normal;
  bool resetAnimationOnDisable = false;
  bool waitForAnimationEnd = true;  // else the step ends at once and the animation plays on

 protected:
  void OnDisabled() override;

  // Whether there is anything to play. Asked once, unless somebody says otherwise.
  virtual bool AnimationPresent();
  virtual void SetAnimationPresent(bool present) { animationPresent = present; }

  virtual bool Loop() const = 0;
  virtual float Duration() const = 0;  // in seconds
  virtual bool IsPlaying() const = 0;
  virtual bool PlayBackwards() const = 0;
  virtual bool PlayAnimation() = 0;  // false when it cannot be played now
  virtual void StopAnimation() = 0;
  virtual bool EnsureAnimationPresent() = 0;
  virtual void PlayFirstFrame() = 0;
  virtual void PlayLastFrame() = 0;

  // Plays the animation to its end and finishes the step.
  virtual Routine PlayAnimations();

  DelayCallback DelayFinished;

 private:
  std::optional<bool> animationPresent;
};

}  // namespace Games::Shared

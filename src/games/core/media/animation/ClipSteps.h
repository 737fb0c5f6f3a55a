#pragma once

#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// Plays clips of several objects together and waits for the last of them. However the step ends, all objects stand as
// their clips end.
class DelayedAnimations : public TimedStep {
 public:
  struct AnimationPairing {
    Ref<ClipPlayer> animation;
    Ref<Clip> clip;
    void Describe(Fields& fields) { fields(NAMED(animation, clip)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(animationsToPlay)); }

  // For code that makes the list while the game runs.
  const std::vector<AnimationPairing>& AllAnimations() const { return animationsToPlay; }
  virtual void EmptyAnimations() { animationsToPlay.clear(); }
  virtual void AddAnimationToPlay(const AnimationPairing& pairing) { animationsToPlay.push_back(pairing); }
  void AddAnimationToPlay(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
    AddAnimationToPlay({animation, clip});
  }
  virtual void JumpToEndOfAnimations(bool applyToStoppedAnimations = false);

 protected:
  void OnCreated() override;
  void Perform() override;
  Routine DelayForTime() override { return PlayAnimations(); }
  void Rest() override;
  virtual Routine PlayAnimations();

  std::vector<AnimationPairing> animationsToPlay;

 private:
  // Returns how many seconds the longest takes. Those that play already go on.
  float PlayClips() const;
};

// Lets a clip that plays jump to its end.
class DelayedAnimationTerminator : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(animationComponent, animationClip)); }

  Ref<ClipPlayer> animationComponent;
  Ref<Clip> animationClip;

 protected:
  void OnCreated() override { animationPresent = EnsureAnimationClipPresent(); }
  void Perform() override { Finish(); }
  void Rest() override;
  virtual bool EnsureAnimationClipPresent();

 private:
  bool animationPresent = false;
};

// Freezes a clip until the clean-up.
class DelayedPauseAnimation : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(componentToPause, clipToPause)); }
  void Cleanup() override;

  Ref<ClipPlayer> componentToPause;
  Ref<Clip> clipToPause;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  Ref<ClipState> stateToPause;
  std::optional<float> resumeSpeed;  // while it is paused
};

}  // namespace Games::Shared

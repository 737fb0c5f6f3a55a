#pragma once

#include "DelayedAnimation.h"

namespace Games::Shared {

// Plays the clips of a list, one each time. One that loops plays on, until the clean-up.
class DelayedAnimationSequential : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  std::vector<Ref<Clip>> sequentialAnimationClips;

 protected:
  bool EnsureAnimationPresent() override;

 private:
  size_t animationClipIndex = 0;  // of the next one
  bool animationClipPlaying = false;
};

// Plays its clip again and again until somebody interrupts it.
class DelayedLoopAnimation : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;

  float delayBeforeRepeat = 0;

 protected:
  Routine PlayAnimations() override;
};

// Starts its clip where another object is in it, so that both move in step.
class DelayedSyncedAnimation : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  std::vector<Ref<ClipPlayer>> syncedAnimations;
  // In place of those, whatever was started on the same clip by such a step.
  bool syncSameClips = false;
  bool clearOnDestroy = true;  // for all clips

 protected:
  void OnCreated() override {}
  void OnDestroyed() override;
  float AnimationStartTime() const override;
  bool PlayAnimation() override;
  void StopAnimation() override;
  void PlayFirstFrame() override;
  void PlayLastFrame() override;
  virtual Ref<ClipState> GetFirstPlayingState() const;

 private:
  void Forget();

  struct Started {
    Ref<Clip> clip;
    Ref<ClipPlayer> player;
  };
  static inline std::vector<Started> animationTimeReferences;
};

}  // namespace Games::Shared

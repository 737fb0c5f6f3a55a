#pragma once

#include "DelayedAnimationBase.h"
#include "engine/animation/Skeleton.h"

namespace Games::Shared {

// A step that plays one animation of a figure. Unlike a clip, it is left in whatever pose it has when the step ends.
class DelayedPlaySkeletonAnimation : public DelayedAnimationBase {
 public:
  void Describe(Fields& fields) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  const std::string& AnimationStateToPlay() const { return animationStateToPlay; }

  bool resetAnimationOnComplete = false;  // the figure then stands as it was set up
  Ref<Skeleton> skeletonAnimation;
  std::string animationStateToPlay;
  float playbackSpeed = 1;  // below 0 it plays backwards
  int trackIndex = 0;

 protected:
  bool Loop() const override { return skeletonAnimation->loop; }
  float Duration() const override;
  bool IsPlaying() const override;
  bool PlayBackwards() const override { return playbackSpeed < 0; }
  bool PlayAnimation() override;
  void StopAnimation() override { skeletonAnimation->ClearTrack(trackIndex); }
  bool EnsureAnimationPresent() override { return bool(Animation()); }
  void PlayFirstFrame() override { Hold(0); }
  void PlayLastFrame() override { Hold(Animation()->length); }

 private:
  Ref<Clip> Animation() const;
  void Hold(float time);
};

// The same for a figure on a canvas. The step may decide by itself whether the animation plays in rounds.
class DelayedPlaySkeletonCanvasAnimation : public DelayedPlaySkeletonAnimation {
 public:
  enum class LoopMode { UseAnimation, Loop, NoLoop };

  void Describe(Fields& fields) override;

  LoopMode loopMode = LoopMode::UseAnimation;
  bool debugMode = false;  // logs what becomes of the animation

 protected:
  bool Loop() const override;
  void OnCreated() override;

 private:
  void Log(const char* what, const TrackEntry& entry) const;
};

}  // namespace Games::Shared

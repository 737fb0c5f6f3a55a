#pragma once

#include "DelayedAnimationBase.h"

namespace Games::Shared {

// A step that plays one clip of an object. It ends with the clip's last frame, and its cleanup shows the first one,
// also when the clip has never played: whatever else has moved the object is undone then. What shall stay as it is
// wants "playType": "LastFrame", or a step behind the cleanup.
class DelayedAnimation : public DelayedAnimationBase {
 public:
  void Describe(Fields& fields) override;

  Ref<ClipPlayer> animationComponent;
  // Either of them is enough. A clip that the player doesn't have is given to it.
  Ref<Clip> animationClip;
  std::string animationClipName;
  float playbackSpeed = 1;   // below 0 it plays backwards
  bool resetOnPlay = false;  // whatever else plays on the object is stopped first

 protected:
  void OnCreated() override;

  bool Loop() const override { return animationClip->loops; }
  float Duration() const override;
  bool IsPlaying() const override { return animationComponent->IsPlaying(animationClipName); }
  bool PlayBackwards() const override { return playbackSpeed < 0; }
  bool PlayAnimation() override;
  void StopAnimation() override { animationComponent->Stop(animationClipName); }
  bool EnsureAnimationPresent() override;
  void PlayFirstFrame() override;
  void PlayLastFrame() override;

  virtual float AnimationStartTime() const { return PlayBackwards() ? animationClip->length : 0; }
};

}  // namespace Games::Shared

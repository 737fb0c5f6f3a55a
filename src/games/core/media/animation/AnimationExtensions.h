#pragma once

#include "engine/Engine.h"

// What scenes do with the clips of an object that may have none.
namespace Games::Shared::AnimationExtensions {

// Shows the object as it is at that time of the clip, or at the clip's end, and leaves the clip stopped.
inline void SampleAnimationWithoutPlaying(const Ref<ClipPlayer>& animation, std::string_view clip, float time = -1) {
  if (animation) animation->Pose(clip, time);
}
inline void SampleAnimationWithoutPlaying(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip, float time = -1) {
  if (clip) SampleAnimationWithoutPlaying(animation, clip->name, time);
}

// Gives the player the clip when it lacks it. False when there is none of either.
inline bool EnsureClip(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
  if (!animation || !clip) return false;
  if (!animation->State(clip->name)) animation->Add(clip);
  return true;
}

}  // namespace Games::Shared::AnimationExtensions

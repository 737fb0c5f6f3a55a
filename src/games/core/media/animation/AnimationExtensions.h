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

// Plays the clip, and returns for how many seconds: 0 when either is missing. One that plays already goes on.
inline float Play(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
  if (!EnsureClip(animation, clip)) return 0;
  animation->Play(clip->name);
  return clip->length;
}

// The same from its beginning, whatever plays there.
inline float PlayFromStart(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
  if (!EnsureClip(animation, clip)) return 0;
  animation->Stop();
  return Play(animation, clip);
}
inline float PlayFromStart(const Ref<ClipPlayer>& animation, std::string_view clip) {
  return animation ? PlayFromStart(animation, animation->Find(clip)) : 0;
}

}  // namespace Games::Shared::AnimationExtensions

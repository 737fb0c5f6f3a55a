#pragma once

#include "AnimationExtensions.h"

namespace Games::Shared::AnimationExtensions {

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

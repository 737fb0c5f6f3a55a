#pragma once

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::GabbloWirth {

using namespace Shared;

// Plays the clip from its beginning, and returns for how many seconds.
inline float PlayFromStart(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
  if (!AnimationExtensions::EnsureClip(animation, clip)) return 0;
  animation->Stop();
  animation->Rewind(clip->name);
  animation->Play(clip->name);
  return clip->length;
}

inline void StopClips(const Ref<ClipPlayer>& animation) {
  if (animation) animation->Stop();
}

// Scenes may leave out what is switched or written here.
template <class Part>
void Show(const Ref<Part>& part, bool show) {
  if (!part) return;
  if constexpr (std::derived_from<Part, Component>) {
    part->Owner().SetActive(show);
  } else {
    part->SetActive(show);
  }
}
inline void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->text = text;
}
inline void Write(const std::vector<Ref<Label>>& labels, const std::string& text) {
  for (const auto& label : labels) Write(label, text);
}

}  // namespace Games::GabbloWirth

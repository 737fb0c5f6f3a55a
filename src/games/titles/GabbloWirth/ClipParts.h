#pragma once

#include "engine/scenes/Switch.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::GabbloWirth {

using namespace Shared;
using AnimationExtensions::PlayFromStart;

inline void StopClips(const Ref<ClipPlayer>& animation) {
  if (animation) animation->Stop();
}

// Scenes may leave out what is switched or written here.
inline void Write(const Ref<Label>& label, const std::string& text) {
  if (label) label->text = text;
}
inline void Write(const std::vector<Ref<Label>>& labels, const std::string& text) {
  for (const auto& label : labels) Write(label, text);
}

}  // namespace Games::GabbloWirth

#pragma once

#include "engine/Engine.h"
#include "engine/scenes/Switch.h"

namespace Games::Shared {

// Plays the clip from its beginning, and returns how many seconds it takes: none when there is no such clip. What it
// begins with is there at once, as another clip may follow in the same frame.
inline float PlayClip(const Ref<ClipPlayer>& clips, const std::string& name) {
  const Ref<ClipState> clip = clips ? clips->State(name) : nullptr;
  if (!clip) return 0;
  clips->Stop();
  clip->time = 0;
  clips->Play(name);
  clips->Sample();
  return clip->Length();
}

// What plays the clips of an object that may be missing.
inline Ref<ClipPlayer> ClipsOf(const Ref<SceneObject>& object) { return object ? object->Get<ClipPlayer>() : nullptr; }

}  // namespace Games::Shared

#pragma once

#include <set>

#include "GameLayerAudio.h"

namespace Games::Shared {

// The sounds that a component of a game has loaded, each once. What it gives back is exactly what it took.
class HeldClips {
 public:
  void Hold(const Ref<AudioClip>& clip) {
    if (clip && clipIds.insert(clip->SoundId()).second) GameLayerAudio::Grouping().LoadAudioClip(clip);
  }
  void Release(const Ref<AudioClip>& clip) {
    if (clip && clipIds.erase(clip->SoundId())) GameLayerAudio::Grouping().UnloadAudioClip(clip->SoundId());
  }
  void ReleaseAll() {
    for (const int clipId : std::exchange(clipIds, {})) GameLayerAudio::Grouping().UnloadAudioClip(clipId);
  }

 private:
  std::set<int> clipIds;
};

}  // namespace Games::Shared

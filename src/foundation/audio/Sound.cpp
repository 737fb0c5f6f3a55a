/*
 * Holds at most one reference to its clip in the default grouping: Load does nothing while id is
 * set, and Unload resets id to 0 as it gives the reference back.
 */
#include "Sound.h"

namespace Foundation {

void Sound::Load(const ClipCoordinator::Loaded& callback) {
  if (clip && id == 0) id = AudioManager::GetGrouping().LoadAudioClip(clip, callback);
}

void Sound::Unload() {
  if (id != 0) AudioManager::GetGrouping().UnloadAudioClip(std::exchange(id, 0));
}

int Sound::Play(const AudioPlaybackParameters& parameters) const {
  return id == 0 ? -1 : AudioManager::GetGrouping().PlayClip(id, parameters);
}

// Reaches all playbacks of this clip in the default grouping, also those that another Sound with
// the same clip has started.
void Sound::Stop() const {
  if (id != 0) AudioManager::GetGrouping().StopAllPlayback(id);
}

bool Sound::IsPlaying() const { return id != 0 && AudioManager::GetGrouping().IsClipPlaying(id); }

}  // namespace Foundation

/*
 * Loads the listed clips into the default grouping while the component is enabled, and plays or
 * stops them when they are asked for by name. A sound asked for before its clip has arrived waits
 * in playClipsOnLoad, from which OnAudioLoadHandler takes and plays it.
 */
#include "KeyFrameAudio.h"

#include "AudioManager.h"

using Foundation::AudioManager;

namespace Vorq::Casino::Extras::Audio {

static const Registered<KeyFrameAudio> registeredKeyFrameAudio;

void KeyFrameAudio::Describe(Fields& fields) {
  fields("AudioClips", audioClips);
  fields("KFA_PlaySound", &KeyFrameAudio::KFA_PlaySound);
  fields("KFA_PlayLoopSound", &KeyFrameAudio::KFA_PlayLoopSound);
  fields("KFA_StopSound", &KeyFrameAudio::KFA_StopSound);
}

void KeyFrameAudio::OnEnabled() {
  for (const auto& clip : audioClips) {
    if (clip) AudioManager::GetGrouping().LoadAudioClip(clip, {this, &KeyFrameAudio::OnAudioLoadHandler});
  }
}

void KeyFrameAudio::OnDisabled() {
  for (const auto& clip : audioClips) {
    if (!clip) continue;
    AudioManager::GetGrouping().StopAllPlayback(clip->SoundId());
    AudioManager::GetGrouping().UnloadAudioClip(clip->SoundId());
  }
}

// Compares by name and takes the first match in the list; a clip whose name the list lacks keeps
// its own id.
int KeyFrameAudio::IdOf(const Ref<AudioClip>& clip) const {
  const auto listed =
      std::ranges::find_if(audioClips, [&](const auto& each) { return each && each->name == clip->name; });
  return (listed == audioClips.end() ? clip : *listed)->SoundId();
}

void KeyFrameAudio::Play(int clipId, bool loop) {
  if (AudioManager::GetGrouping().IsClipLoaded(clipId)) {
    AudioManager::GetGrouping().PlayClip(clipId, {.loop = loop});
  } else {
    // A second request for a clip that is already waiting changes nothing: the loop flag of the
    // first one stays.
    playClipsOnLoad.try_emplace(clipId, loop);
  }
}

void KeyFrameAudio::KFA_StopSound(const Ref<AudioClip>& clip) {
  AudioManager::GetGrouping().StopAllPlayback(IdOf(clip));
  playClipsOnLoad.erase(IdOf(clip));
}

void KeyFrameAudio::OnAudioLoadHandler(int clipId, bool loaded) {
  if (!loaded) return;
  // Leaves the map before it plays, so that a later load of the clip does not play it again.
  const auto waiting = playClipsOnLoad.extract(clipId);
  if (waiting) Play(clipId, waiting.mapped());
}

}  // namespace Vorq::Casino::Extras::Audio

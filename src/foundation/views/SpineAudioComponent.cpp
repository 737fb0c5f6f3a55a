/*
 * Lets the key frames of a skeleton start and stop sounds, through a table that pairs event names
 * with clips. A clip that isn't loaded yet is marked and played when its load is reported. One
 * volume holds for the whole table, and Update moves it towards its target during a fade.
 */
#include "SpineAudioComponent.h"

namespace Foundation {

static const Registered<SpineAudioComponent> registeredSpineAudioComponent;

void SpineAudioComponent::SpineAudioClip::Describe(Fields& fields) {
  fields("Event", event);
  fields("AudioClip", sound.clip);
  fields("Loop", loop);
  fields("Stop", stop);
}

void SpineAudioComponent::OnCreated() {
  const auto skeleton = Get<Skeleton>();
  if (!skeleton) return;
  skeleton->Ended.Add(this, &SpineAudioComponent::AnimationEndHandler);
  skeleton->KeyFrame.Add(this, &SpineAudioComponent::KeyFrameHandler);
}

void SpineAudioComponent::OnDestroyed() {
  for (SpineAudioClip& row : spineAudioClips) row.sound.Unload();
}

void SpineAudioComponent::KeyFrameHandler(TrackEntry&, const ClipEvent& event) {
  // The first row with the name of the event decides; later rows with the same name are not
  // reached.
  const auto row = std::find_if(spineAudioClips.begin(), spineAudioClips.end(),
                                [&](const SpineAudioClip& each) { return each.event == event.operation; });
  if (row == spineAudioClips.end() || !row->sound.clip) return;
  const int clip = row->sound.clip->SoundId();
  // Done for both kinds of row, so a repeated event starts its sound afresh and does not lay a
  // second one over it.
  AudioManager::GetGrouping().StopAllPlayback(clip);
  if (row->stop) {
    // A play that still waits for its sound must not come after all.
    for (SpineAudioClip& each : spineAudioClips) each.playOnLoad &= each.sound.clip != row->sound.clip;
  } else if (AudioManager::GetGrouping().IsClipLoaded(clip)) {
    Play(*row);
  } else {
    // Marked before loading, so that the handler finds the mark even if it is called from within
    // Load.
    row->playOnLoad = true;
    row->sound.Load({this, &SpineAudioComponent::AudioClipLoadedHandler});
  }
}

void SpineAudioComponent::AudioClipLoadedHandler(int clipIdentifier, bool loaded) {
  for (SpineAudioClip& row : spineAudioClips) {
    // The exchange comes last, so the mark is used up only by a successful load of this very clip.
    if (loaded && row.sound.Id() == clipIdentifier && std::exchange(row.playOnLoad, false)) return Play(row);
  }
}

void SpineAudioComponent::Play(SpineAudioClip& row) {
  row.sound.Load();
  // Starts at the present volume, so a sound that begins during a fade joins in at the right
  // level.
  row.sound.Play({.volume = currentVolume, .loop = row.loop});
}

// The sounds go on to their ends.
void SpineAudioComponent::AnimationEndHandler(TrackEntry&) {
  AudioGrouping& audio = AudioManager::GetGrouping();
  for (const SpineAudioClip& row : spineAudioClips) {
    // Rows that don't loop get an empty list and are passed over.
    for (const int playback : row.loop ? audio.GetPlaybackInstances(row.sound.Id()) : std::vector<int>()) {
      audio.SetPlaybackLoop(row.sound.Id(), playback, false);
    }
  }
}

void SpineAudioComponent::SetVolume(float volume, float duration) {
  targetVolume = volume;
  // Change per second: from 1 to 0.4 in 2 seconds is -0.3. Without a duration it becomes 0, which
  // also ends a fade under way.
  volumeChange = duration > 0 ? (volume - currentVolume) / duration : 0;
  // With a duration Update does the rest.
  if (duration > 0 || volume == currentVolume) return;
  currentVolume = volume;
  ApplyVolume();
}

void SpineAudioComponent::Update() {
  if (volumeChange == 0) return;
  currentVolume += volumeChange * Clock::FrameTime();
  // Which side of the target counts as reached depends on the direction. A last step that goes too
  // far is set back to the target exactly.
  if (volumeChange > 0 ? currentVolume >= targetVolume : currentVolume <= targetVolume) {
    currentVolume = targetVolume;
    volumeChange = 0;
  }
  ApplyVolume();
}

void SpineAudioComponent::ApplyVolume() {
  for (const SpineAudioClip& row : spineAudioClips) {
    AudioManager::GetGrouping().SetAllPlaybackVolume(row.sound.Id(), currentVolume);
  }
}

}  // namespace Foundation

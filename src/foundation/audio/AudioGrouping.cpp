/*
 * Runs playbacks on speakers that wait in a pool between uses. PlayClip takes a speaker, fills it
 * in and starts it; Update notices in a later frame that it has ended, clears it, calls
 * playbackFinished and puts it back. A clipId of 0 marks a cleared speaker, which searches must
 * skip until Update has moved it. Loads are counted here per clip, so that UnloadGroup can give
 * back what this grouping still holds in the shared ClipCoordinator.
 */
#include "AudioGrouping.h"

#include "AudioManager.h"

namespace Foundation {

static const Registered<AudioGrouping> registeredAudioGrouping;

int AudioGrouping::LoadAudioClip(const Ref<AudioClip>& clip, const ClipCoordinator::Loaded& callback) {
  const int clipId = AudioManager::Clips().LoadClipReference(clip, callback);
  ++loadCounts[clipId];
  return clipId;
}

void AudioGrouping::UnloadAudioClip(int clipId, const ClipCoordinator::Unloaded& callback) {
  const auto found = loadCounts.find(clipId);
  if (found == loadCounts.end()) return;  // what others have loaded is not ours to give back
  // Loaded twice and unloaded once leaves a count of 1. At 0 the entry goes, so a further unload
  // returns above instead of taking away another grouping's reference.
  if (--found->second == 0) loadCounts.erase(found);
  AudioManager::Clips().UnloadClipReference(clipId, callback);
}

bool AudioGrouping::IsClipLoaded(int clipId) { return AudioManager::Clips().IsClipLoaded(clipId); }

int AudioGrouping::PlayClip(int clipId, const AudioPlaybackParameters& parameters) {
  const Ref<AudioClip> clip = AudioManager::Clips().GetClip(clipId);
  if (!clip) return -1;
  // Keeps the clip needed while the playback lasts, even if its last reference is given back
  // meanwhile; ClearSpeaker undoes it.
  AudioManager::Clips().IncrementPlayCount(clipId);
  // Seven equal sounds that begin together would not be heard as seven, but as one bang.
  const bool isEcho = std::ranges::any_of(speakers, [&](const auto& other) {
    // An echo is silent itself, so it cannot stand in for another sound, and the one that does
    // must be at least as loud. After one at volume 0.5, an equal one at 0.3 in the same frame is
    // an echo, one at 0.8 is not.
    return other->clipId == clipId && !other->isEcho && other->changed == Clock::Frame() && other->source.IsPlaying() &&
           other->volume >= parameters.volume && other->source.Pitch() == parameters.pitch;
  });
  if (pool.empty()) pool.push_back(std::make_unique<AudioSpeaker>());
  AudioSpeaker& speaker = *speakers.emplace_back(std::move(pool.front()));
  pool.pop_front();

  speaker.clip = clip;
  speaker.clipId = clipId;
  speaker.playbackFinished = parameters.playbackFinished;
  speaker.changed = Clock::Frame();
  speaker.isEcho = isEcho;
  speaker.source.SetSound(clip.Get());
  // These setters find the speaker by its clipId and source id, so clipId must be set by now. So
  // must isEcho, which ApplyVolume reads; a looping playback loses it again in SetPlaybackLoop.
  SetPlaybackVolume(clipId, speaker.source.Id(), parameters.volume);
  SetPlaybackPitch(clipId, speaker.source.Id(), parameters.pitch);
  SetPlaybackLoop(clipId, speaker.source.Id(), parameters.loop);
  SetPlaybackTime(clipId, speaker.source.Id(), parameters.startTime);
  speaker.source.Play();
  return speaker.source.Id();
}

void AudioGrouping::PausePlayback(int clipId, int playbackId) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (!speaker) return;
  speaker->source.Pause();
  speaker->paused = true;
}

void AudioGrouping::ResumePlayback(int clipId, int playbackId) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (!speaker) return;
  speaker->source.Resume();
  speaker->paused = false;
}

void AudioGrouping::StopPlayback(int clipId, int playbackId) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (!speaker) return;
  speaker->source.Stop();
  speaker->paused = false;
  // Makes Update leave the speaker alone for the rest of this frame, so that playbackFinished
  // comes in a later one.
  speaker->changed = Clock::Frame();
}

void AudioGrouping::StopAllPlayback(int clipId) {
  for (const int playbackId : GetPlaybackInstances(clipId)) StopPlayback(clipId, playbackId);
}

std::vector<int> AudioGrouping::GetPlaybackInstances(int clipId) const {
  std::vector<int> playbackIds;
  for (const auto& speaker : speakers) {
    if (clipId != 0 && speaker->clipId == clipId) playbackIds.push_back(speaker->source.Id());
  }
  return playbackIds;
}

float AudioGrouping::GetPlaybackVolume(int clipId, int playbackId) const {
  const AudioSpeaker* speaker = Find(clipId, playbackId);
  return speaker ? speaker->volume : 0;
}

float AudioGrouping::GetPlaybackPitch(int clipId, int playbackId) const {
  const AudioSpeaker* speaker = Find(clipId, playbackId);
  return speaker ? speaker->source.Pitch() : 0;
}

bool AudioGrouping::GetPlaybackLoop(int clipId, int playbackId) const {
  const AudioSpeaker* speaker = Find(clipId, playbackId);
  return speaker && speaker->source.Loops();
}

float AudioGrouping::GetPlaybackTime(int clipId, int playbackId) const {
  const AudioSpeaker* speaker = Find(clipId, playbackId);
  return speaker ? speaker->source.Time() : 0;
}

bool AudioGrouping::SetPlaybackVolume(int clipId, int playbackId, float value) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (!speaker) return false;
  speaker->volume = std::clamp(value, 0.0f, 1.0f);
  ApplyVolume(*speaker);
  return true;
}

bool AudioGrouping::SetAllPlaybackVolume(int clipId, float value) {
  const std::vector<int> playbackIds = GetPlaybackInstances(clipId);
  for (const int playbackId : playbackIds) SetPlaybackVolume(clipId, playbackId, value);
  return !playbackIds.empty();
}

bool AudioGrouping::SetPlaybackPitch(int clipId, int playbackId, float value) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (speaker) speaker->source.SetPitch(std::clamp(value, 0.0f, 3.0f));
  return speaker;
}

bool AudioGrouping::SetPlaybackLoop(int clipId, int playbackId, bool value) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (!speaker) return false;
  speaker->source.SetLoops(value);
  // Turning the loop on ends the echo; turning it off leaves the flag as it was.
  speaker->isEcho &= !value;  // it may outlive the one that it began with
  ApplyVolume(*speaker);
  return true;
}

bool AudioGrouping::SetPlaybackTime(int clipId, int playbackId, float seconds) {
  AudioSpeaker* speaker = Find(clipId, playbackId);
  if (speaker) speaker->source.SetTime(std::max(0.0f, seconds));
  return speaker;
}

void AudioGrouping::SetVolume(float value) {
  volume = value;
  for (const auto& speaker : speakers) ApplyVolume(*speaker);
}

void AudioGrouping::UnloadGroup() {
  for (auto& speaker : speakers) {
    ClearSpeaker(*speaker);
    pool.push_back(std::move(speaker));
  }
  speakers.clear();
  // The counts are taken out first, so the map is already empty while the references go back, one
  // call for each load.
  for (const auto& [clipId, count] : std::exchange(loadCounts, {})) {
    for (int i = 0; i < count; ++i) AudioManager::Clips().UnloadClipReference(clipId);
  }
}

void AudioGrouping::Update() {
  // Goes by index because a callback may call PlayClip, which appends to speakers and could
  // invalidate iterators. The reference to the speaker stays good, since the vector holds
  // pointers. A playback added this way carries the current frame and is skipped below.
  for (size_t i = 0; i < speakers.size(); ++i) {
    AudioSpeaker& speaker = *speakers[i];
    const bool plays = speaker.clip && (speaker.paused || speaker.source.IsPlaying());
    if (plays || speaker.changed == Clock::Frame()) continue;
    const int clipId = speaker.clipId;
    // Taken out before ClearSpeaker, which empties the event and sets clipId to 0.
    const auto playbackFinished = speaker.playbackFinished.Take();
    ClearSpeaker(speaker);
    playbackFinished(clipId, speaker.source.Id());
  }
  // Only now, so that what the callbacks have started has ids of its own.
  for (auto& speaker : speakers) {
    if (speaker->clipId == 0) pool.push_back(std::move(speaker));
  }
  std::erase(speakers, nullptr);
}

AudioGrouping::AudioSpeaker* AudioGrouping::Find(int clipId, int playbackId) const {
  const auto found = std::find_if(speakers.begin(), speakers.end(), [&](const auto& speaker) {
    return speaker->clipId == clipId && speaker->source.Id() == playbackId;
  });
  return found == speakers.end() || clipId == 0 ? nullptr : found->get();
}

void AudioGrouping::ApplyVolume(AudioSpeaker& speaker) const {
  // A playback at 0.5 in a grouping at 0.5 is set to 0.25. An echo is set to 0, while its own
  // volume is kept for GetPlaybackVolume and for the moment when it stops being an echo.
  speaker.source.SetVolume(speaker.isEcho ? 0 : speaker.volume * std::clamp(volume, 0.0f, 1.0f));
}

void AudioGrouping::ClearSpeaker(AudioSpeaker& speaker) {
  speaker.source.SetSound(nullptr);
  speaker.clip = nullptr;
  speaker.paused = false;
  speaker.playbackFinished = {};
  // The exchange lets the play count go down once per playback: clearing a speaker that is already
  // cleared finds 0 and leaves the count alone.
  const int clipId = std::exchange(speaker.clipId, 0);
  if (clipId != 0) AudioManager::Clips().DecrementPlayCount(clipId);
}

}  // namespace Foundation

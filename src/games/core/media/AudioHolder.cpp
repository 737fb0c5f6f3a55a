#include "AudioHolder.h"

namespace Games::Shared {

static const Registered<AudioHolder> registeredAudioHolder;

void AudioHolder::Describe(Fields& fields) {
  fields(NAMED(clip, loadOnEnable, loadOnStart, loop, volume, crossScene, unloadOnDestroy));
}

// The clip. A holder takes one reference at most and gives back only its own.

void AudioHolder::TakeClip() {
  if (!std::exchange(holdsClip, true)) clipId = GameLayerAudio::Grouping().LoadAudioClip(clip);
}

void AudioHolder::GiveClipBack(const Foundation::ClipCoordinator::Unloaded& unloaded) {
  const int id = std::exchange(clipId, -1);
  if (std::exchange(holdsClip, false)) GameLayerAudio::Grouping().UnloadAudioClip(id, unloaded);
}

void AudioHolder::ClearClipReferences() {
  clipId = playbackInstance = -1;
  holdsClip = false;
}

void AudioHolder::OnEnabled() {
  if (!clip) return;
  InitializeCrossScene();
  if (loadOnEnable) TakeClip();
  if (clipId == -1) clipId = clip->SoundId();
}

void AudioHolder::OnStarted() {
  if (clip && loadOnStart) TakeClip();
}

void AudioHolder::OnDisabled() {
  if (loadOnEnable && holdsClip) {
    if (isPlaying) Stop(true);
    GiveClipBack();
  }
  if (crossScene) clipId = playbackInstance = -1;
}

void AudioHolder::OnDestroyed() {
  if (unloadOnDestroy && holdsClip) GiveClipBack();
}

void AudioHolder::Load(bool waitForLoadToFinish, const Callback& callback) {
  InitializeCrossScene();
  if (clip) TakeClip();
  if (!clip || !waitForLoadToFinish || IsClipLoaded()) return callback(*this);
  // Somebody may have begun to load it: a second reference hears of the end all the same.
  GameLayerAudio::Grouping().LoadAudioClip(clip, {this, [this, callback](int id, bool) {
                                                    GameLayerAudio::Grouping().UnloadAudioClip(id);
                                                    callback(*this);
                                                  }});
}

void AudioHolder::Unload(const Callback& callback) {
  if (holdsClip && IsClipLoaded()) {
    GiveClipBack({this, [this, callback](int) { callback(*this); }});
  } else {
    GiveClipBack();
    callback(*this);
  }
}

// The playback

void AudioHolder::InitializeCrossScene() {
  if (!crossScene || !clip) return;
  if (clipId == -1) clipId = clip->SoundId();
  if (!IsClipLoaded()) {
    clipId = playbackInstance = -1;
    isPlaying = false;
  } else if (playbackInstance == -1) {
    const std::vector<int> playbacks = GameLayerAudio::Grouping().GetPlaybackInstances(clipId);
    if (playbacks.empty()) return;
    playbackInstance = playbacks.front();
    isPlaying = true;
  }
}

void AudioHolder::StartPlayback() {
  isPaused = false;
  playbackInstance = GameLayerAudio::Grouping().PlayClip(clipId, {.volume = volume, .loop = loop});
}

void AudioHolder::Play(float playbackVolume, const Callback& callback) {
  playAudioCallback = callback;
  InitializeCrossScene();
  if (!IsClipLoaded() || (!Running() && !loop)) return playAudioCallback.Take()(*this);
  if (PlaybackExists()) return;
  volume = playbackVolume;
  StartPlayback();
  isPlaying = true;
  if (!loop) StartRoutine(WaitForEnd());
}

Routine AudioHolder::WaitForEnd() {
  co_await Seconds(clip->Length());
  isPlaying = false;
  if (!isPaused) playbackInstance = -1;  // somebody else's may have the same number next
  playAudioCallback.Take()(*this);
}

void AudioHolder::PlayOneShot(float playbackVolume) {
  if (IsClipLoaded()) GameLayerAudio::Grouping().PlayClip(clipId, {.volume = playbackVolume, .loop = loop});
}

void AudioHolder::Stop(bool performCallbacks) {
  InitializeCrossScene();
  if (PlaybackExists()) {
    SetPlaybackVolume(0);
    GameLayerAudio::Grouping().StopPlayback(clipId, playbackInstance);
  }
  EndPlayback(performCallbacks);
}

void AudioHolder::StopAll(bool performCallbacks) {
  InitializeCrossScene();
  GameLayerAudio::Grouping().StopAllPlayback(clipId);
  EndPlayback(performCallbacks);
}

void AudioHolder::EndPlayback(bool performCallbacks) {
  StopRoutines();
  fadeRoutine = {};
  isPlaying = false;
  playbackInstance = -1;
  const Callback played = playAudioCallback.Take(), faded = fadeAudioCallback.Take();
  if (!performCallbacks) return;
  played(*this);
  faded(*this);
}

void AudioHolder::Pause() {
  InitializeCrossScene();
  if (!isPlaying) return;
  GameLayerAudio::Grouping().PausePlayback(clipId, playbackInstance);
  isPaused = true;
}

void AudioHolder::Continue() {
  InitializeCrossScene();
  if (!IsClipLoaded()) return;
  if (PlaybackExists()) {
    isPaused = false;
    GameLayerAudio::Grouping().ResumePlayback(clipId, playbackInstance);
    GameLayerAudio::Grouping().SetAllPlaybackVolume(clipId, volume);
  } else {
    StartPlayback();
  }
  isPlaying = true;
}

// Fades

void AudioHolder::SetPlaybackVolume(float newVolume) {
  GameLayerAudio::Grouping().SetPlaybackVolume(clipId, playbackInstance, newVolume);
}

void AudioHolder::StartFade(float startVol, float endVol, float fadeDuration, const Callback& callback) {
  InitializeCrossScene();
  if (!Owner().ActiveInScene()) return callback(*this);
  fadeRoutine.Stop();
  fadeAudioCallback = callback;
  if (const auto started = StartRoutine(Fade(startVol, endVol, fadeDuration))) fadeRoutine = started;
}

void AudioHolder::StartFade(float endVol, float fadeDuration, const Callback& callback) {
  InitializeCrossScene();
  StartFade(PlaybackVolume(), endVol, fadeDuration, callback);
}

void AudioHolder::StartDynamicFade(float startVol, float endVol, float fadeDuration, const Callback& callback) {
  InitializeCrossScene();
  const float current = PlaybackVolume();
  const float share = startVol == endVol ? 0 : std::abs((current - endVol) / (startVol - endVol));
  StartFade(current, endVol, share * fadeDuration, callback);
}

Routine AudioHolder::Fade(float startVol, float endVol, float fadeDuration) {
  if (clipId == -1 && clip) clipId = clip->SoundId();
  if (!PlaybackExists()) StartPlayback();
  SetPlaybackVolume(startVol);
  for (float elapsed = 0; elapsed < fadeDuration && PlaybackExists();) {
    elapsed += Clock::FrameTime();
    SetPlaybackVolume(std::lerp(startVol, endVol, std::min(1.0f, elapsed / fadeDuration)));
    co_await NextFrame();
  }
  SetPlaybackVolume(endVol);
  fadeRoutine = {};
  fadeAudioCallback.Take()(*this);
}

bool AudioHolder::StopCurrentFade(bool performCallbacks) {
  const bool wasFading = bool(fadeRoutine);
  fadeRoutine.Stop();
  const Callback faded = fadeAudioCallback.Take();
  if (performCallbacks) faded(*this);
  return wasFading;
}

}  // namespace Games::Shared

#include "CrossSceneMusic.h"

namespace Games::WelMarrow {

static const Registered<DelayedWMRAudio> registeredDelayedWMRAudio;
static const Registered<DelayedWMRAudioFade> registeredDelayedWMRAudioFade;

static Foundation::AudioGrouping& Sounds() { return GameLayerAudio::Grouping(); }

// The music

CrossSceneMusicController& CrossSceneMusicController::Instance() {
  static CrossSceneMusicController instance;
  return instance;
}

void CrossSceneMusicController::PlayMusic(const Ref<AudioClip>& clip, bool loop, float volume) {
  if (!clip) return;
  UnloadMusic();
  CrossSceneMusicController& music = Instance();
  music.audioParams = {.volume = volume * loudest, .loop = loop};
  music.musicLoadedIndex = Sounds().LoadAudioClip(clip, {&music, &CrossSceneMusicController::Play});
}

// It may have been stopped before it was there, or two scenes have asked for it.
void CrossSceneMusicController::Play(int clipId, bool loaded) {
  if (!loaded || clipId != musicLoadedIndex || CheckForIsPlaying()) return;
  musicPlayIndex = Sounds().PlayClip(clipId, audioParams);
  isPlaying = true;
}

void CrossSceneMusicController::SetMusicVolume(float volumeLevel) {
  Sounds().SetPlaybackVolume(Instance().musicLoadedIndex, Instance().musicPlayIndex, volumeLevel * loudest);
}

// The game may have been closed meanwhile, and all its sounds with it.
bool CrossSceneMusicController::CheckForIsPlaying() {
  const CrossSceneMusicController& music = Instance();
  return music.isPlaying && Sounds().IsClipPlaying(music.musicLoadedIndex, music.musicPlayIndex);
}

float CrossSceneMusicController::GetCurrentVolume() {
  return Sounds().GetPlaybackVolume(Instance().musicLoadedIndex, Instance().musicPlayIndex) / loudest;
}

void CrossSceneMusicController::StopMusic() {
  CrossSceneMusicController& music = Instance();
  Sounds().StopPlayback(music.musicLoadedIndex, music.musicPlayIndex);
  UnloadMusic();
  music.musicPlayIndex = 0;
  music.isPlaying = false;
}

void CrossSceneMusicController::UnloadMusic() {
  if (const int clip = std::exchange(Instance().musicLoadedIndex, 0)) Sounds().UnloadAudioClip(clip);
}

// Steps

void DelayedWMRAudio::PlayAudio() {
  CrossSceneMusicController::PlayMusic(audioClip, true, 1);
  Finish();
}

void DelayedWMRAudioFade::PerformDelayAction(const DelayCallback& delayFinished) {
  Step::PerformDelayAction(waitForAudio ? delayFinished : DelayCallback());
  if (!waitForAudio) delayFinished(*this);
}

void DelayedWMRAudioFade::Perform() {
  if (!CrossSceneMusicController::CheckForIsPlaying() || !Owner().ActiveInScene()) return Finish();
  StopRoutines();
  isFading = true;
  StartRoutine(Fade());
}

Routine DelayedWMRAudioFade::Fade() {
  const float from = startVolume < 0 ? CrossSceneMusicController::GetCurrentVolume() : startVolume;
  for (float elapsed = 0; elapsed < fadeLength; elapsed += Clock::FrameTime()) {
    CrossSceneMusicController::SetMusicVolume(std::lerp(from, endVolume, elapsed / fadeLength));
    co_await NextFrame();
  }
  Finish();
}

void DelayedWMRAudioFade::Rest() {
  isFading = false;
  StopRoutines();
  CrossSceneMusicController::SetMusicVolume(endVolume);
  if (endVolume < 0.001f) CrossSceneMusicController::StopMusic();
}

void DelayedWMRAudioFade::OnDisabled() {
  if (isFading) InterruptReset(false);
}

}  // namespace Games::WelMarrow

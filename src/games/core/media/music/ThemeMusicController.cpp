/*
 * Keeps one looping theme going across scenes and fades it on request. The playback index is
 * shared by the controllers, so the one in the next scene can find the theme still playing and
 * leave it untouched. ThemeMusicFadeDelay first has its controller show the scene, so that the
 * theme is started or being loaded, and then moves the volume frame by frame.
 */
#include "ThemeMusicController.h"

namespace Games::Shared {

static const Registered<ThemeMusicController> registeredThemeMusicController;
static const Registered<ThemeMusicFadeDelay> registeredThemeMusicFadeDelay;

bool ThemeMusicController::IsPlaying() const {
  return clip && GameLayerAudio::Grouping().IsClipPlaying(clip->SoundId(), playbackIndex);
}

void ThemeMusicController::OnShowScene() {
  if (!clip) return;
  if (!Foundation::AudioGrouping::IsClipLoaded(clip->SoundId())) {
    GameLayerAudio::Grouping().LoadAudioClip(clip, {this, &ThemeMusicController::Play});
  } else if (!IsPlaying()) {
    Play(clip->SoundId(), true);
  }
}

void ThemeMusicController::Play(int clipId, bool) {
  Foundation::AudioGrouping& sounds = GameLayerAudio::Grouping();
  const std::vector<int> playing = sounds.GetPlaybackInstances(clipId);
  // Takes over a playback that is already running instead of laying a second one over it.
  playbackIndex = playing.empty() ? sounds.PlayClip(clipId) : playing.front();
  sounds.SetPlaybackVolume(clipId, playbackIndex, volume);
  sounds.SetPlaybackLoop(clipId, playbackIndex, true);
}

void ThemeMusicController::HideScene() {
  if (stopAfterScene && IsPlaying()) Stop();
}

float ThemeMusicController::Volume() const {
  return clip ? GameLayerAudio::Grouping().GetPlaybackVolume(clip->SoundId(), playbackIndex) : 0;
}

void ThemeMusicController::SetVolume(float newVolume) {
  if (clip) GameLayerAudio::Grouping().SetPlaybackVolume(clip->SoundId(), playbackIndex, newVolume);
}

void ThemeMusicController::Stop() {
  if (!clip) return;
  // Ends every playback of the clip, not just the noted one, and then gives up one load of it.
  GameLayerAudio::Grouping().StopAllPlayback(clip->SoundId());
  GameLayerAudio::Grouping().UnloadAudioClip(clip->SoundId());
}

void ThemeMusicController::Perform() {
  // Only asks for the load; the step finishes without waiting for it and without playing.
  if (clip && !Foundation::AudioGrouping::IsClipLoaded(clip->SoundId())) GameLayerAudio::Grouping().LoadAudioClip(clip);
  Finish();
}

void ThemeMusicFadeDelay::Perform() {
  if (!musicController) return Finish();
  isFading = true;
  musicController->OnShowScene();
  StopRoutines();
  StartRoutine(Fade());
}

Routine ThemeMusicFadeDelay::Fade() {
  const float from = startVolume < 0 ? musicController->Volume() : startVolume;
  for (float elapsed = 0; elapsed < fadeLength; elapsed += Clock::FrameTime()) {
    // Fading from 0 to 1 over 2 seconds, 0.5 seconds in gives 0.25. The loop leaves off before the
    // share reaches 1; the exact end volume is set in Rest.
    musicController->SetVolume(std::lerp(from, endVolume, elapsed / fadeLength));
    co_await NextFrame();
  }
  Finish();
}

void ThemeMusicFadeDelay::Rest() {
  isFading = false;
  StopRoutines();
  if (!musicController) return;
  musicController->SetVolume(endVolume);
  // Nearly silent counts as silent. Stopping also unloads the clip, so the theme must be loaded
  // again before it can return.
  if (endVolume < 0.001f) musicController->Stop();
}

void ThemeMusicFadeDelay::OnDisabled() {
  // Without a fade under way, disabling leaves the theme's volume alone.
  if (isFading) InterruptReset(false);
}

}  // namespace Games::Shared

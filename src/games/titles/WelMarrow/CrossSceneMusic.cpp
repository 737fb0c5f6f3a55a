/*
 * Starts the music of CrossSceneMusicController as one step of a flow and, as another, moves its
 * volume frame by frame until Rest settles it at endVolume.
 */
#include "CrossSceneMusic.h"

namespace Games::WelMarrow {

static const Registered<DelayedWMRAudio> registeredDelayedWMRAudio;
static const Registered<DelayedWMRAudioFade> registeredDelayedWMRAudioFade;

void DelayedWMRAudio::PlayAudio() {
  CrossSceneMusicController::PlayMusic(audioClip, true, 1);
  Finish();
}

void DelayedWMRAudioFade::PerformDelayAction(const DelayCallback& delayFinished) {
  Step::PerformDelayAction(waitForAudio ? delayFinished : DelayCallback());
  // The base step was given an empty callback, so the flow is told here and goes on without
  // waiting for the fade.
  if (!waitForAudio) delayFinished(*this);
}

void DelayedWMRAudioFade::Perform() {
  if (!CrossSceneMusicController::CheckForIsPlaying()) return Finish();
  StopRoutines();
  isFading = true;
  StartRoutine(Fade());
}

Routine DelayedWMRAudioFade::Fade() {
  const float from = startVolume < 0 ? CrossSceneMusicController::GetCurrentVolume() : startVolume;
  // From 1 to 0 in 2 seconds, the volume is 0.75 after 0.5. A fadeLength of 0 skips the loop and
  // so the division.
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

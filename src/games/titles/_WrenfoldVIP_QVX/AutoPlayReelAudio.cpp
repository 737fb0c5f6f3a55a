/*
 * Plays looping music while the reels spin and lets it run on between spins during auto-play.
 * Otherwise the music is paused and later resumed, so it goes on where it left off. The other
 * steps start separate audio or fade this music through the player's public reelAudio, so they
 * share its volume and its loaded state.
 */
#include "AutoPlayReelAudio.h"

#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::WrenfoldVIP_QVX {

static const Registered<AutoPlayReelAudio> registeredAutoPlayReelAudio{"Games._WrenfoldVIP_QVX.AutoPlayReelAudio"};
static const Registered<DelayedAutoPlayMusicFade> registeredDelayedAutoPlayMusicFade{
    "Games._WrenfoldVIP_QVX.DelayedAutoPlayMusicFade"};
static const Registered<DelayedCrossSceneAudioStart> registeredDelayedCrossSceneAudioStart{
    "Games._WrenfoldVIP_QVX.DelayedCrossSceneAudioStart"};
static const Registered<DelayedCrossSceneAudioStop> registeredDelayedCrossSceneAudioStop{
    "Games._WrenfoldVIP_QVX.DelayedCrossSceneAudioStop"};

void AutoPlayReelAudio::Describe(Fields& fields) {
  ReelSmartAudioPlayer::Describe(fields);
  fields(NAMED(reelAudio, defaultVolume));
}

void AutoPlayReelAudio::OnCreated() {
  Integration::ICasinoManager::Instance()->PopupOpenedEvent.Add(this, &AutoPlayReelAudio::OnPopupBegin);
  ReelSmartAudioPlayer::OnCreated();
}

void AutoPlayReelAudio::OnDisabled() {
  // Both flags are cleared along with the unloading, so the next spin starts the music from the
  // beginning instead of resuming it.
  reelAudio.Unload();
  playingContinuously = isPaused = false;
  ReelSmartAudioPlayer::OnDisabled();
}

void AutoPlayReelAudio::OnDestroyed() {
  reelAudio.Unload();
  ReelSmartAudioPlayer::OnDestroyed();
}

// Music that came only after a short spin would begin when the reels have landed.
void AutoPlayReelAudio::AfterGameLoaded() {
  ReelSmartAudioPlayer::AfterGameLoaded();
  if (Running()) reelAudio.Load();
}

bool AutoPlayReelAudio::AutoPlayActive() {
  return Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled;
}

void AutoPlayReelAudio::PlaySpinSound() {
  if (!reelAudio.IsPlaying()) {
    reelAudio.LoadAndPlay(Foundation::AudioPlaybackParameters{.volume = defaultVolume, .loop = true});
  } else if (isPaused) {
    reelAudio.Resume();
  }
  isPaused = false;
  playingContinuously = AutoPlayActive();
}

void AutoPlayReelAudio::StopSpinSound() {
  // During auto-play the request is ignored, which is what carries the music over to the next
  // spin.
  if (!AutoPlayActive()) Pause();
}

// The player may end auto-play while a win is counted, and no spin follows.
void AutoPlayReelAudio::Update() {
  // While auto-play is on, this asks again each frame and changes nothing. Once it is off, Pause
  // clears the flag and the asking ends.
  if (playingContinuously && reelContainer && Is(reelContainer->State(), ReelState::Stopped)) StopSpinSound();
}

void AutoPlayReelAudio::Pause() {
  playingContinuously = false;
  // A second call in a row doesn't pause the player again.
  if (!std::exchange(isPaused, true)) reelAudio.Pause();
}

void AutoPlayReelAudio::PerformDelayAction(const DelayCallback& delayFinished) {
  if (playingContinuously) StopSpinSound();
  delayFinished(*this);
}

Routine DelayedAutoPlayMusicFade::DelayForTime() {
  GameLayerAudioPlayer& music = reelAudio->reelAudio;
  // A negative startVolume means that the fade begins at the volume now playing.
  const float start = startVolume >= 0 ? startVolume : music.GetPlayingVolume();
  for (float elapsed = 0; elapsed < fadeTime && music.IsPlaying();) {
    // From 1 to 0.2 in 2 seconds, the volume after half a second is 1 - 0.8 * 0.25 = 0.8. A
    // fadeTime of 0 never gets here, so nothing is divided by zero.
    music.SetVolume(start + (std::max(0.0f, endVolume) - start) * elapsed / fadeTime);
    co_await NextFrame();
    elapsed += Clock::FrameTime();
  }
  if (music.IsPlaying()) music.SetVolume(fadeTime > 0 ? std::max(0.0f, endVolume) : start);
}

void DelayedAutoPlayMusicFade::Cleanup() {
  // A fade that was cut short gets its final volume here. If that is practically silent, the music
  // is unloaded rather than left looping unheard.
  reelAudio->reelAudio.SetVolume(endVolume);
  if (endVolume <= 0.001f) reelAudio->reelAudio.Unload();
}

void DelayedCrossSceneAudioStart::Perform() {
  audioPlayer.LoadAndPlay();
  // The step ends as soon as the audio has been started, not when it is over.
  Finish();
}

}  // namespace Games::WrenfoldVIP_QVX

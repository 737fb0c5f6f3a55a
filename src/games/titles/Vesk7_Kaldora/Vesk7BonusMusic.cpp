/*
 * Plays, replaces or stops the music of the free games through WheelMusicController. Perform ends
 * at once when it only has to see that music plays; the other two actions run a routine that fades
 * first. While that routine runs, isFading keeps a second Perform and InterruptReset from
 * disturbing it, and Over clears the flag and finishes the step.
 */
#include "Vesk7BonusMusic.h"

#include "games/bonuses/wheels/WheelMusic.h"
#include "games/core/media/GameLayerAudio.h"
#include "platform/Log.h"

namespace Games::Vesk7_Kaldora {

using Shared::WheelMusicController;

static const Registered<Vesk7BonusMusic> registeredVesk7BonusMusic{
    "Games.Vesk7_Kaldora.FreeGames.Scripts.Vesk7BonusMusic"};

void Vesk7BonusMusic::Describe(Fields& fields) {
  fields(NAMED(BonusMusicClip, SummaryMusicClip, bonusMusicAction, MusicFadeOutTime, PreloadBonusMusicClip,
               FadeOutSummaryMusic));
}

// What plays on the way here goes on.
void Vesk7BonusMusic::OnEnabled() {
  if (PreloadBonusMusicClip && !WheelMusicController::CheckForIsPlaying()) {
    WheelMusicController::LoadMusic(BonusMusicClip);
  }
}

// Hidden in the middle, it would play on for ever.
void Vesk7BonusMusic::OnDisabled() {
  if (!isFading) return;
  WheelMusicController::StopMusic();
  Over();
}

void Vesk7BonusMusic::Perform() {
  if (bonusMusicAction == BonusMusicAction::PlayMusic) {
    if (!BonusMusicClip) Platform::Log::Error("BonusMusicClip must be assigned in the inspector.");
    // Music that already plays is left alone, so the wheel's piece is not started afresh and
    // BonusMusicClip is heard only after silence.
    if (!WheelMusicController::CheckForIsPlaying()) WheelMusicController::PlayMusic(BonusMusicClip, true, 1);
    return Over();
  }
  // A second call during a fade starts nothing, as the running routine will finish the step.
  if (isFading) return;
  if (!Running()) return Over();
  isFading = true;
  StartRoutine(bonusMusicAction == BonusMusicAction::StopMusic ? StopMusic() : PlaySummaryMusic());
}

Routine Vesk7BonusMusic::PlaySummaryMusic() {
  if (!SummaryMusicClip) Platform::Log::Error("SummaryMusicClip must be assigned in the inspector.");
  co_await FadeOut();
  WheelMusicController::PlayMusic(SummaryMusicClip, false, 1);
  Over();
}

Routine Vesk7BonusMusic::StopMusic() {
  co_await FadeOut();
  Over();
}

Routine Vesk7BonusMusic::FadeOut() {
  const bool isSummary =
      SummaryMusicClip && Shared::GameLayerAudio::Grouping().IsClipPlaying(SummaryMusicClip->SoundId());
  if (WheelMusicController::CheckForIsPlaying() && (FadeOutSummaryMusic || !isSummary)) {
    const float before = WheelMusicController::GetCurrentVolume();
    for (float time = 0; time < MusicFadeOutTime && WheelMusicController::GetCurrentVolume() > 0;) {
      time += Clock::FrameTime();
      // The volume falls in a straight line from where it was: with a fade of 0.5 seconds, 0.1
      // seconds in gives 0.8 of it. The max keeps a long last frame from going below zero, and a
      // fade time of 0 skips the loop, so nothing is divided by it.
      WheelMusicController::SetMusicVolume(before * std::max(1 - time / MusicFadeOutTime, 0.0f));
      co_await NextFrame();
    }
  }
  WheelMusicController::StopMusic();
}

void Vesk7BonusMusic::InterruptReset(bool callDelayFinished) {
  if (!isFading) Step::InterruptReset(callDelayFinished);
}

void Vesk7BonusMusic::Over() {
  // Cleared before Finish, so that whatever follows from finishing finds the step ready for a new
  // Perform.
  isFading = false;
  Finish();
}

}  // namespace Games::Vesk7_Kaldora

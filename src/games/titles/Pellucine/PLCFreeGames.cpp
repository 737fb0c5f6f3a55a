/*
 * Presents free games as waves over the reels: it times the count of awarded games, runs a wave
 * with its sound when the reels start, and copies a meter's value into further labels. The wave's
 * condition is false from AllReelsStarted until EndWave, so whatever asks it can hold back that
 * long. waveNum picks the sound of the coming or running wave and moves on only after EndWave has
 * used it.
 */
#include "PLCFreeGames.h"

namespace Games::Pellucine {

static const Registered<PLCFreeGamesMeterController> registeredPLCFreeGamesMeterController;
static const Registered<PLCDelayedFreeGamesMeterController> registeredPLCDelayedFreeGamesMeterController;
static const Registered<PLCReelTransitionController> registeredPLCReelTransitionController;
static const Registered<PLCBasicMultiMeter> registeredPLCBasicMultiMeter;

void PLCFreeGamesMeterController::RollupTotalGamesText(const Event<>& complete) {
  // Ten games give 1.5 / 10 = 0.15 for each step; the lower bound of 1 keeps zero games from
  // dividing by zero.
  rollupSetting = RollupTimeSettings::Increment;
  rollupTiming = 1.5f / static_cast<float>(std::max<std::int64_t>(freeGamesData->FreeGamesAwarded, 1));
  FreeGamesCounter::RollupTotalGamesText(complete);
}

// The wave

void PLCReelTransitionController::Describe(Fields& fields) {
  fields(NAMED(ReelTransition, ReelAnimation, reelContainer, freeGamesForwarder, waveCrashSound));
}

void PLCReelTransitionController::OnEnabled() {
  waveNum = 0;
  SetPasses(true);
  reelContainer->AllReelsStarted.Add(this, &PLCReelTransitionController::AllReelsStarted);
}

// The greatest wave keeps its sound for whoever comes back before it.
void PLCReelTransitionController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  if (!freeGamesForwarder || waveCrashSound.empty()) return;
  // With five sounds, 7 games used give 7 % 5 = 2, the third sound.
  waveNum = static_cast<size_t>(freeGamesForwarder->CurrentData().FreeGamesUsed) % waveCrashSound.size();
}

void PLCReelTransitionController::OnDisabled() {
  reelContainer->AllReelsStarted.Remove(this, &PLCReelTransitionController::AllReelsStarted);
  EndWave();
}

void PLCReelTransitionController::AllReelsStarted() {
  // Without sounds no wave may start, because it is the end of the sound that brings TransitionEnd
  // and makes the condition pass again.
  if (waveCrashSound.empty()) return;
  SetPasses(false);
  if (ReelTransition) ReelTransition->SetActive(true);
  ReelAnimation->PerformDelayAction({});
  waveCrashSound[waveNum]->PerformDelayAction({this, &PLCReelTransitionController::TransitionEnd});
}

void PLCReelTransitionController::TransitionEnd(IDelayElement&) {
  EndWave();
  waveNum = (waveNum + 1) % waveCrashSound.size();
}

void PLCReelTransitionController::EndWave() {
  // Passes() doubles as the mark that no wave is running, so a call from OnDisabled between waves
  // does nothing.
  if (Passes()) return;
  SetPasses(true);
  waveCrashSound[waveNum]->InterruptReset(false);
  if (ReelTransition) ReelTransition->SetActive(false);
  ReelAnimation->InterruptReset(true);
}

void PLCBasicMultiMeter::Describe(Fields& fields) {
  RichTextBasicMeter::Describe(fields);
  fields(NAMED(multiTextComponent));
}

void PLCBasicMultiMeter::SetValue(std::int64_t value) {
  RichTextBasicMeter::SetValue(value);
  for (const auto& text : multiTextComponent) {
    // The base has set its value by now, so its text is copied; without that label the number is
    // formatted here.
    if (text) text->text = textComponent ? textComponent->text : Write(value);
  }
}

}  // namespace Games::Pellucine

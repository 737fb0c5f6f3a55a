/*
 * Counts the multiplier up in the labels, one delay for each number, with a giggle at the start
 * and a sound for each number. Perform starts from the parameters received last, so they must
 * arrive before the step begins. The count goes on through the callbacks of two delays and
 * finishes at the server's number, or as soon as the reels stop.
 */
#include "SplenVarMultiplierController.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/WriteInto.h"
#include "platform/Log.h"

namespace Games::WelMarrow {

static const Registered<SplenVarMultiplierController> registeredSplenVarMultiplierController;
static const Registered<MaxMultiplierCondition> registeredMaxMultiplierCondition;

void SplenVarMultiplierController::Describe(Fields& fields) {
  fields(NAMED(svDataForwarder, multiplierValues, reelController, multiplierIncrementSounds, giggleSounds));
  fields("multiplierAnimationDelayMono, splenVarIntroCleanupDelayMono", multiplierAnimationDelay,
         splenVarIntroCleanupDelay);
}

void SplenVarMultiplierController::OnStarted() {
  svDataForwarder->SplenVarParametersReceivedEvent.Add(this, &SplenVarMultiplierController::SplenVarParametersReceived);
  reelController->ReelContainer()->AllReelsStopped.Add(this, &SplenVarMultiplierController::AllReelsStopped);
}

// Counting

void SplenVarMultiplierController::Perform() {
  currentMultiplier = STARTING_MULTIPLIER;
  // Raised before the check for a zapped spin, so listeners go back to 2 every time: a
  // MaxMultiplierCondition waiting for 4 stops passing here.
  MultiplierChanged(currentMultiplier);
  incrementSoundsQueue.assign(multiplierIncrementSounds.begin(), multiplierIncrementSounds.end());
  if (!currentSvParameters.SplenVarTriggered) return Finish();
  ShowMultiplier();
  splenVarIntroCleanupDelay->PerformDelayAction({this, &SplenVarMultiplierController::OnIntroCleanupFinished});
}

void SplenVarMultiplierController::ShowMultiplier() { WriteInto(multiplierValues, std::to_string(currentMultiplier)); }

void SplenVarMultiplierController::OnIntroCleanupFinished(IDelayElement&) {
  // Nothing is left to do when the reels have stopped, as AllReelsStopped has already finished the
  // step.
  if (!reelController->IsSpinning()) return;
  PlayGiggleSound();
  PlayIncrementSound();
  multiplierAnimationDelay->PerformDelayAction({this, &SplenVarMultiplierController::OnAnimationFinished});
}

void SplenVarMultiplierController::OnAnimationFinished(IDelayElement&) {
  // Checked after the delay, so the last number also stays for its full time. For a multiplier of
  // 4 the labels show 2, 3 and 4, with three delays and three sounds; for 2 the step finishes
  // after one delay.
  if (currentMultiplier >= currentSvParameters.SplenVarMultiplier) return Finish();
  MultiplierChanged(++currentMultiplier);
  ShowMultiplier();
  PlayIncrementSound();
  multiplierAnimationDelay->PerformDelayAction({this, &SplenVarMultiplierController::OnAnimationFinished});
}

void SplenVarMultiplierController::Rest() {
  if (!currentSvParameters.SplenVarTriggered) return;
  currentMultiplier = currentSvParameters.SplenVarMultiplier;
  // With false the delays don't report back, which would carry the counting on after the step has
  // ended.
  splenVarIntroCleanupDelay->InterruptReset(false);
  multiplierAnimationDelay->InterruptReset(false);
}

void SplenVarMultiplierController::AllReelsStopped() {
  if (currentSvParameters.SplenVarTriggered) Finish();
}

// Sounds

void SplenVarMultiplierController::OnEnabled() {
  GameLoadUtility::RunAfterGameLoaded({this, &SplenVarMultiplierController::AfterGameLoaded});
}

void SplenVarMultiplierController::AfterGameLoaded() {
  // Loading may end after this was disabled. Clips held then would miss the release in OnDisabled.
  if (!Running()) return;
  for (const auto* sounds : {&multiplierIncrementSounds, &giggleSounds}) {
    for (const auto& clip : *sounds) heldClips.Hold(clip);
  }
}

void SplenVarMultiplierController::OnDisabled() { heldClips.ReleaseAll(); }

void SplenVarMultiplierController::Play(const Ref<AudioClip>& clip) {
  if (clip) GameLayerAudio::Grouping().PlayClip(clip->SoundId());
}

void SplenVarMultiplierController::PlayIncrementSound() {
  // Only Perform refills the queue. When the count has more numbers than there are sounds, the
  // rest are counted silently, with a warning for each.
  if (incrementSoundsQueue.empty()) return Platform::Log::Warning("Incremement sounds queue is empty!");
  Play(incrementSoundsQueue.front());
  incrementSoundsQueue.pop_front();
}

void SplenVarMultiplierController::PlayGiggleSound() {
  if (giggleSounds.empty()) return Platform::Log::Warning("giggle sounds empty!");
  Play(giggleSounds[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(giggleSounds.size())))]);
}

void MaxMultiplierCondition::OnCreated() {
  if (!splenVarMultiplierController) return;
  splenVarMultiplierController->MultiplierChanged.Add(this, &MaxMultiplierCondition::MultiplierChanged);
}

}  // namespace Games::WelMarrow

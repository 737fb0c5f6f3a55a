/*
 * Wraps a flow so that the player can cut it short with the slam button. A slam sets the flag
 * shared by all pick screens, and later wrapped steps that find it set start their flow and slam
 * it at once. Both a natural end and an interruption pass through End, which disconnects the
 * button, may clear the flag and then tells those waiting.
 */
#include "BonusPickScreenSceneController.h"
#include "games/core/TellEach.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<BonusPickScreenSlammableDelay> registeredBonusPickScreenSlammableDelay;

void BonusPickScreenSlammableDelay::Describe(Fields& fields) {
  fields(NAMED(resetSlammed, delay, slamButton, maintainControl, releaseOnDisable, disableOnRelease, slamCleanup));
  fields("ResetButtonSkin", &BonusPickScreenSlammableDelay::ResetButtonSkin);
}

void BonusPickScreenSlammableDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  delayComplete.Add(delayFinished);
  if (slamButton) {
    // With maintainControl the button may still be held from the last run, so that hold is dropped
    // before a new one is taken.
    slamButton->ReleaseControl();
    slamButton->TakeControl(true);
    slamButton->ButtonPressedEvent.AddUnique(this, &BonusPickScreenSlammableDelay::Slam);
    controlsButton = true;
  }
  const bool skip = BonusPickScreenSceneController::Slammed;  // the step may end the skipping
  delay->PerformDelayAction({this, &BonusPickScreenSlammableDelay::DelayFinished});
  if (skip) Slam();
}

void BonusPickScreenSlammableDelay::Slam() {
  BonusPickScreenSceneController::Slammed = true;
  TellEach(slamCleanup, "Cleanup", [](ICleanup& each) { each.Cleanup(); });
  InterruptReset(true);
}

void BonusPickScreenSlammableDelay::InterruptReset(bool callDelayFinished) {
  // The inner flow must not report its end here, as End follows anyway and would run twice.
  delay->InterruptReset(false);
  End(callDelayFinished);
}

void BonusPickScreenSlammableDelay::End(bool callDelayFinished) {
  if (slamButton) slamButton->ButtonPressedEvent.Remove(this, &BonusPickScreenSlammableDelay::Slam);
  if (!maintainControl) {
    if (controlsButton) ResetButtonSkin();
    ReleaseButton();
  }
  // Has to come before the finish is reported: the next step may start within that call and reads
  // the flag right away.
  if (resetSlammed) BonusPickScreenSceneController::Slammed = false;
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

void BonusPickScreenSlammableDelay::ReleaseButton() {
  // The exchange lets go of the button once per hold, however often this is called.
  if (!std::exchange(controlsButton, false) || !slamButton) return;
  if (disableOnRelease) slamButton->Enable(false);
  slamButton->ReleaseControl();
}

void BonusPickScreenSlammableDelay::OnDisabled() {
  // Frees a button that maintainControl left with this step after its end.
  if (releaseOnDisable) ReleaseButton();
}

void BonusPickScreenSlammableDelay::ResetButtonSkin() {
  if (slamButton) slamButton->ReskinButton();
}

}  // namespace Games::Shared

/*
 * Plays an intro flow during a celebration and an outro flow after it. The regular end needs two
 * signals in either order, the minimum time and the finished rollup; a slam ends it in either
 * phase and plays the stop flow instead.
 */
#include "WinCelebrationController.h"

#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<WinCelebrationController> registeredWinCelebrationController;

void WinCelebrationController::Describe(Fields& fields) {
  fields(NAMED(defaultDuration, introFlow, outroFlow, stopCelebrationFlow, gameRulesController, reelController));
}

void WinCelebrationController::OnCreated() {
  ICabinetManager::Instance()->WinRollupCompleteEvent.Add(this, &WinCelebrationController::OnRollupComplete);
  ICasinoManager::Instance()->PopupOpenedEvent.Add(this, &WinCelebrationController::Slam);
  if (gameRulesController) gameRulesController->Opened.Add(this, &WinCelebrationController::Slam);
  if (reelController && reelController->ReelContainer()) {
    reelController->ReelContainer()->AllReelsStarted.Add(this, &WinCelebrationController::Slam);
  }
}

void WinCelebrationController::Perform() {
  StartCelebration();
  Finish();
}

void WinCelebrationController::StartCelebration() {
  if (isPlaying || isStopping) return;
  // A rollup that finished before this celebration must not count for it.
  rollupComplete = timePassed = false;
  // Ends the timer of a celebration that was slammed. If that began at 0 seconds and this one at
  // 3, the old timer would report at 5, after only 2 seconds.
  StopRoutines();
  isPlaying = true;
  introFlow->PerformDelayAction({});
  Component::StartRoutine(PassTime());
}

Routine WinCelebrationController::PassTime() {
  co_await Seconds(defaultDuration);
  timePassed = true;
  StopCelebration(false);
}

void WinCelebrationController::OnRollupComplete(bool) {
  rollupComplete = true;
  StopCelebration(false);
}

void WinCelebrationController::StopCelebration(bool slam) {
  if (slam && (isPlaying || isStopping)) {
    // The interrupted outro doesn't call OutroFinished, so isStopping is cleared here, or no
    // celebration could start again.
    isPlaying = isStopping = false;
    introFlow->InterruptReset(false);
    outroFlow->InterruptReset(false);
    stopCelebrationFlow->PerformDelayAction({});
  } else if (isPlaying && timePassed && rollupComplete) {
    isPlaying = false;
    // Set before the outro starts: if that reports at once, OutroFinished has to be the last to
    // change it.
    isStopping = true;
    introFlow->InterruptReset(false);
    outroFlow->PerformDelayAction({this, &WinCelebrationController::OutroFinished});
  }
}

}  // namespace Games::Shared

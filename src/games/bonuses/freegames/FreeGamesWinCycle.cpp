/*
 * Shows the win that brought more free games in a loop, and lets a step wait for its first
 * showing. The step subscribes, starts the loop and finishes on RetriggerIntroComplete, while the
 * loop goes on until Cleanup stops it.
 */
#include "FreeGamesWinCycle.h"

namespace Games::Shared {

static const Registered<FreeGamesWinCycleController> registeredFreeGamesWinCycleController;
static const Registered<RetriggerWinCycleDelay> registeredRetriggerWinCycleDelay;

bool FreeGamesWinCycleController::BonusInitiated() {
  UpdateBonusWin();
  return false;
}

void FreeGamesWinCycleController::LoopBonusRetriggerIntro() {
  if (!Owner().ActiveInScene() || !UpdateBonusWin()) return;
  StopBonusRetriggerIntro();
  bonusLoopPlaying = true;
  intro = StartRoutine(CycleRetrigger());
}

Routine FreeGamesWinCycleController::CycleRetrigger() {
  co_await PlayBonusInitiation(true);
  // The loop is started before the event goes out, so a listener that stops the retrigger finds
  // this routine to stop, too.
  cycle = StartRoutine(CycleBonusInitiation(false));
  RetriggerIntroComplete();
}

void FreeGamesWinCycleController::StopBonusRetriggerIntro() {
  // When no loop plays, the symbol animations are left alone.
  if (!std::exchange(bonusLoopPlaying, false)) return;
  intro.Stop();
  cycle.Stop();
  if (symbolAnimationController) symbolAnimationController->StopAnimations(false);
}

void RetriggerWinCycleDelay::Perform() {
  if (!winCycleController) return Finish();
  // Subscribed before the start, so that even a showing that ends at once is noticed.
  winCycleController->RetriggerIntroComplete.AddUnique(
      this, &RetriggerWinCycleDelay::WinCycleController_RetriggerIntroComplete);
  winCycleController->LoopBonusRetriggerIntro();
  if (!winCycleController->BonusLoopPlaying()) Finish();  // there is nothing to wait for
}

void RetriggerWinCycleDelay::Rest() {
  if (!winCycleController) return;
  winCycleController->RetriggerIntroComplete.Remove(this,
                                                    &RetriggerWinCycleDelay::WinCycleController_RetriggerIntroComplete);
}

void RetriggerWinCycleDelay::Cleanup() {
  Rest();
  if (winCycleController) winCycleController->StopBonusRetriggerIntro();
}

}  // namespace Games::Shared

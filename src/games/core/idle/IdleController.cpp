/*
 * Plays presentations one after another while the idling flag is set, from a routine that checks
 * flag and condition again before each round. Reel and rules events and a flow step only switch
 * the flag; the routine notices at its next frame and cuts what may be cut. ExitIdle also marks
 * idleInterrupted, by which the routine knows whether to go on in the row.
 */
#include "IdleController.h"

namespace Games::Shared {

static const Registered<IdleController> registeredIdleController;

void IdleController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, gameRulesController));
  fields("interruptibleIdleComponent", interruptibleIdleDelay);
  fields("uninterruptibleIdleComponent", uninterruptibleIdleDelay);
  fields("conditionComponent", condition);
  fields(NAMED(idleDelays));
}

void IdleController::OnCreated() {
  if (reelContainer) {
    reelContainer->AllReelsStarted.Add(this, &IdleController::ReelsStartedHandler);
    reelContainer->AllReelsStopped.Add(this, &IdleController::ReelsStoppedHandler);
  }
  if (gameRulesController) {
    gameRulesController->Opened.Add(this, &IdleController::RulesOpenedHandler);
    gameRulesController->Closed.Add(this, &IdleController::RulesClosedHandler);
  }
}

void IdleController::OnEnabled() {
  EnterIdle();
  StartRoutine(idleDelays.empty() ? MonitorIdleSequence() : MonitorIdleSequenceList());
}

void IdleController::OnDisabled() {
  ExitIdle();
  StopRoutines();
  // StopRoutines has ended Play before it could cut its step, so the cutting is done here.
  if (!std::exchange(currentDelayPlaying, false)) return;
  interruptibleIdleDelay->InterruptReset(false);
  uninterruptibleIdleDelay->InterruptReset(false);
  for (const IdleDelay& idle : std::vector(idleDelays)) {
    if (idle.interruptible) idle.delayElement->InterruptReset(false);
  }
}

void IdleController::Perform() {
  EnterIdle();
  Finish();
}

void IdleController::ExitIdle() {
  if (std::exchange(idling, false)) idleInterrupted = true;
}

Routine IdleController::Play(DelayObject step, bool interruptible) {
  idleInterrupted = false;
  // Set before the call, because a step that takes no time may report its end from inside it. Set
  // afterwards, the flag would keep the wait below going.
  currentDelayPlaying = true;
  step->PerformDelayAction({this, &IdleController::DelayFinishedHandler});
  while (currentDelayPlaying && (!interruptible || idling)) co_await NextFrame();
  if (currentDelayPlaying) step->InterruptReset(true);
}

Routine IdleController::MonitorIdleSequence() {
  while (true) {
    while (!idling || !condition.Passes()) co_await NextFrame();
    co_await Play(interruptibleIdleDelay, true);
    if (!idleInterrupted) co_await Play(uninterruptibleIdleDelay, false);
    co_await NextFrame();
  }
}

// A spin has it begin again with the first.
Routine IdleController::MonitorIdleSequenceList() {
  while (true) {
    while (!idling || !condition.Passes()) co_await NextFrame();
    // An interruption counts even if idling has come back before an uninterruptible step ends:
    // when it falls into step 1 of three, step 0 follows, not step 2.
    for (size_t i = 0; i < idleDelays.size() && idling; i = idleInterrupted ? 0 : i + 1) {
      co_await Play(idleDelays[i].delayElement, idleDelays[i].interruptible);
    }
    co_await NextFrame();
  }
}

}  // namespace Games::Shared

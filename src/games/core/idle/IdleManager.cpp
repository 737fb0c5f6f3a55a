/*
 * Runs a set of delays side by side while the game idles, each under its own condition as well as
 * the common one. Reel and rules events enter and leave the idle state, and condition changes
 * start or cut single delays within it. A delay's running flag says that its end is still to come,
 * while playing also covers the frame between two rounds of a loop. Both must agree with the
 * delay, since MayPlay and InterrupteDelay decide by them.
 */
#include "IdleManager.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<IdleManager> registeredIdleManager;

void IdleManager::Describe(Fields& fields) {
  fields(NAMED(reelContainer, gameRulesController, idleCondition, idleDelays));
}

void IdleManager::OnCreated() {
  if (reelContainer) {
    reelContainer->ReelStarted.Add(this, &IdleManager::ReelStartedHandler);
    reelContainer->AllReelsStopped.Add(this, &IdleManager::AllReelsStoppedHandler);
  }
  if (gameRulesController) {
    gameRulesController->Opened.Add(this, &IdleManager::RulesOpenedHandler);
    gameRulesController->Closed.Add(this, &IdleManager::RulesClosedHandler);
  }
  for (const IdleDelay& idle : idleDelays) {
    // Several delays may share one condition. The handler goes through all of them anyway, so it
    // needs to be there only once.
    if (idle.condition) idle.condition->ConditionChangedEvent.AddUnique(this, &IdleManager::ConditionsChangedHandler);
  }
}

void IdleManager::OnEnabled() {
  GameLoadUtility::RunAfterGameLoaded({this, &IdleManager::EnterIdle});
  if (idleCondition) idleCondition->ConditionChangedEvent.Add(this, &IdleManager::IdleConditionChangedHandler);
}

void IdleManager::OnDisabled() {
  ExitIdle();
  for (IdleDelay& idle : idleDelays) {  // one that may not be interrupted has stopped with the scene
    if (std::exchange(idle.running, false)) idle.delay->InterruptReset(false);
    idle.playing = false;
  }
  if (idleCondition) idleCondition->ConditionChangedEvent.Remove(this, &IdleManager::IdleConditionChangedHandler);
}

void IdleManager::EnterIdle() {
  if (idling || !Owner().ActiveInScene()) return;
  idling = true;
  IdleEntered();
  // A listener to IdleEntered may have ended the idle state again, so the flag is asked once more.
  if (idling && idleCondition.Passes()) PerformDelays();
}

void IdleManager::ExitIdle() {
  if (!std::exchange(idling, false)) return;
  IdleExited();
  InterruptDelays();
}

void IdleManager::OnIdleConditionChanged(bool passes) {
  if (!idling) return;
  passes ? PerformDelays() : InterruptDelays();
}

void IdleManager::PerformDelays() {
  for (size_t i = 0; i < idleDelays.size(); ++i) StartDelay(i);
}

void IdleManager::InterruptDelays() {
  for (size_t i = 0; i < idleDelays.size(); ++i) InterrupteDelay(i);
}

bool IdleManager::MayPlay(const IdleDelay& idle) const {
  return idling && !idle.running && idle.delay && idleCondition.Passes() && idle.condition.Passes();
}

// One that hasn't made way for a spin may still be playing.
void IdleManager::StartDelay(size_t index) {
  IdleDelay& idle = idleDelays[index];
  if (!MayPlay(idle)) return;
  // Both are set before the delay is performed. If it ends within the call, OnDelayFinished clears
  // running, and setting it afterwards would block every later start.
  idle.playing = idle.running = true;
  idle.delay->PerformDelayAction({this, [this, index](IDelayElement&) { OnDelayFinished(index); }});
}

void IdleManager::InterrupteDelay(size_t index) {
  IdleDelay& idle = idleDelays[index];
  if (!idle.interruptible || !std::exchange(idle.playing, false)) return;
  idle.running = false;
  idle.delay->InterruptReset(false);
}

// What has ended because it may not go on, may begin again later.
void IdleManager::OnDelayFinished(size_t index) {
  IdleDelay& idle = idleDelays[index];
  idle.running = false;
  // A delay that doesn't loop keeps playing set after its end, so that ConditionsChangedHandler
  // doesn't start it again. PerformDelays doesn't look at that flag and starts it at the next
  // idle.
  if (!idle.loop) return;
  idle.playing = MayPlay(idle);
  if (idle.playing) StartRoutine(PlayAgain(index));
}

// One that takes no time lets a frame pass.
Routine IdleManager::PlayAgain(size_t index) {
  co_await NextFrame();
  // Idle or a condition may have gone in that frame, or the delay may have been started by someone
  // else. StartDelay checks this again through MayPlay.
  StartDelay(index);
}

void IdleManager::ConditionsChangedHandler(bool) {
  for (size_t i = 0; i < idleDelays.size(); ++i) {
    if (!idleDelays[i].condition) continue;
    if (!idleDelays[i].condition.Passes()) {
      InterrupteDelay(i);
    } else if (!idleDelays[i].playing) {
      StartDelay(i);
    }
  }
}

}  // namespace Games::Shared

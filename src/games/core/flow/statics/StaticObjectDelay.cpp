/*
 * Looks up a step by its name at each run, performs it and finishes when it does; resting
 * interrupts it.
 */
#include "StaticObjectDelay.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<StaticObjectDelay> registeredStaticObjectDelay;

void StaticObjectDelay::Perform() {
  staticDelay = StaticObjectManager::GetObject<IDelayElement>(staticDelayName);
  if (!staticDelay) return Finish();
  staticDelay->PerformDelayAction({this, &StaticObjectDelay::StaticDelayFinished});
}

void StaticObjectDelay::StaticDelayFinished(IDelayElement&) {
  staticDelay = {};
  Finish();
}

void StaticObjectDelay::Rest() {
  Ref<IDelayElement> running = std::exchange(staticDelay, {});
  // The reference is empty before the start and after the end, so the step is looked up anew to be
  // interrupted all the same.
  if (!running && alwaysCallInterrupt) running = StaticObjectManager::GetObject<IDelayElement>(staticDelayName);
  if (running) running->InterruptReset(false);
}

}  // namespace Games::Shared

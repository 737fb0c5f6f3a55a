#include "LifecycleEventDelays.h"

#include "games/core/GameLoadUtility.h"

namespace Games::Shared {

static const Registered<LifecycleEventDelays> registeredLifecycleEventDelays;
static const Registered<ObjectActivatedControlledDelay> registeredObjectActivatedControlledDelay;

void LifecycleEventDelays::Describe(Fields& fields) {
  fields(NAMED(onAwakeDelay, onStartDelay, onEnableDelay, onDisableDelay, onlyRunWhenLoaded, alsoWhenResumed));
}

void LifecycleEventDelays::Run(const DelayObject& delay) {
  if (!delay) return;
  if (!onlyRunWhenLoaded || GameLoadUtility::GameLoaded()) return delay->PerformDelayAction({});
  if (!alsoWhenResumed) return;
  const auto runLater = [this, &delay] {
    if (Running() && !GameLoadUtility::IsInFirstScene(Owner())) delay->PerformDelayAction({});
  };
  GameLoadUtility::RunAfterGameLoaded({this, runLater});
}

// The sequence may come into being after this component, and could not run before.
void ObjectActivatedControlledDelay::OnStarted() {
  hasStarted = true;
  OnEnabled();
}

void ObjectActivatedControlledDelay::OnEnabled() {
  if (hasStarted && delayControllerToActivate) delayControllerToActivate->PerformDelayAction({});
}

void ObjectActivatedControlledDelay::OnDisabled() {
  if (delayControllerToActivate) delayControllerToActivate->InterruptReset(false);
}

}  // namespace Games::Shared

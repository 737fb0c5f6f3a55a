#include "LifecycleEventDelays.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<LifecycleEventDelays> registeredLifecycleEventDelays;
static const Registered<ObjectActivatedControlledDelay> registeredObjectActivatedControlledDelay;

void LifecycleEventDelays::Describe(Fields& fields) {
  fields(NAMED(onAwakeDelay, onStartDelay, onEnableDelay, onDisableDelay, onlyRunWhenLoaded));
}

// In the scene with which the game begins.
static bool IsAtHome(const Component& component) {
  const auto game = GameController::Instance();
  const auto home = game ? game->loadedScenesManager->GameControllerScene().As<Component>() : nullptr;
  const SceneObject* object = &component.Owner();
  while (home && object && object != &home->Owner()) object = object->Parent();
  return object;
}

void LifecycleEventDelays::Run(const DelayObject& delay) {
  if (!delay) return;
  if (!onlyRunWhenLoaded || GameLoadUtility::GameLoaded()) return delay->PerformDelayAction({});
  GameLoadUtility::RunAfterGameLoaded({this, [this, &delay] {
                                         if (Running() && !IsAtHome(*this)) delay->PerformDelayAction({});
                                       }});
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

#pragma once

#include "DelayObject.h"
#include "games/core/steps/sequences/DelayController.h"

namespace Games::Shared {

// Starts steps as its object comes and goes. Nobody waits for them.
class LifecycleEventDelays : public Component {
 public:
  void Describe(Fields& fields) override;

  DelayObject onAwakeDelay;
  DelayObject onStartDelay;
  DelayObject onEnableDelay;
  DelayObject onDisableDelay;
  bool onlyRunWhenLoaded = false;  // not while the game is still being loaded
  // Whoever comes back into a feature finds its scene there already. With this they then run when the game has been
  // loaded. At home a game begins calmly.
  bool alsoWhenResumed = false;

 protected:
  void OnCreated() override { Run(onAwakeDelay); }
  void OnStarted() override { Run(onStartDelay); }
  void OnEnabled() override { Run(onEnableDelay); }
  void OnDisabled() override { Run(onDisableDelay); }

 private:
  void Run(const DelayObject& delay);
};

// Runs a sequence for as long as its object is active.
class ObjectActivatedControlledDelay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(delayControllerToActivate)); }

  Ref<DelayController> delayControllerToActivate;

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool hasStarted = false;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::JorvaneProg {

// Plays a clip when the spin has won anything at all, and clears the stage for it.
class JorvaneProgDelayedAnyWinAnimation : public Shared::Step, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<ClipPlayer> animationComponent;
  Ref<Clip> animationClip;
  std::vector<Ref<Shared::ICleanup>> otherElementsToCleanupOnDelay;
  std::vector<Ref<SceneObject>> animatedObjectsToTurnOff;
  Ref<Shared::WinsForwarder> winsForwarder;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void ForwardWinsHandler(const Shared::WinList& wins) { currentWins = wins; }

  Shared::WinList currentWins;
};

// The bar above the game comes or goes.
class JorvaneProgDelayedEnableHud : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableHud)); }

  bool enableHud = true;

 protected:
  void Perform() override;
};

// Shows objects after a spin that has brought coins, or after one that has not.
class DelayedGameObjectSetActiveIfCreditsWon : public Shared::Step {
 public:
  void Describe(Fields& fields) override;

  Ref<Shared::GenericDataForwarderBase> winsForwarder;
  std::string winDataPieceName;
  std::vector<Ref<SceneObject>> targetSceneObjects;
  bool enableGameObjects = true;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void DataReceivedHandler(const Shared::ForwarderData& data);

  bool creditsWon = false;
};

}  // namespace Games::JorvaneProg

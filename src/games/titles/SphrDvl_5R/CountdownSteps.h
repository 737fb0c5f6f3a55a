#pragma once

#include "DovelCountdownWildController.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/ReelController.h"
#include "games/core/steps/TimedStep.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

// What happens to wilds with counters, step by step.
namespace Games::SphrDvl_5R {

class DovelSmartAnimationPresentation;

// A beetle that flies to a cell and winds up the wild there. It has a clip for each cell, and a trail.
class SotdCwRetriggerScarab : public Component {
 public:
  void Describe(Fields& fields) override;

  // Seconds until it is there.
  float Play(const SymbolLocation& location);
  // It has landed. It can fly again as soon as its trail has gone.
  void WaitForParticles(const SymbolLocation& location);
  void Cleanup();
  bool IsPlaying() const { return isPlaying; }

  Ref<ClipPlayer> animationPlayer;
  Ref<SpriteRenderer> scarabRenderer;
  Ref<ParticleSystem> trail;
  Ref<Clip> resetAnimation;

 private:
  Routine EndWithTrail();

  bool isPlaying = false;
};

// Before a spin each wild counts down. When the reply winds some up again, the reels turn on, and a beetle comes for
// each spin that they will stay longer.
class DovelDelayedIncrementWilds : public Step {
 public:
  enum class DelayType { DataReceived, PreSpin };

  void Describe(Fields& fields) override;

  Ref<DovelCountdownWildController> cdWildController;
  Ref<ReelController> reelController;
  DelayObject whooshAudio;
  Ref<SotdCwRetriggerScarab> scarabTemplate;
  std::vector<DelayObject> incrementAudio;  // the last one for all further turns
  DelayType delayType = DelayType::DataReceived;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Routine WindUp();
  Routine WindUpOne(Ref<DovelCountdownWildSymbol> wild);
  // Ends sooner when the player stops the reels.
  Routine WaitWhileReelsTurn(float seconds);
  bool ReelsTurn() const;
  SotdCwRetriggerScarab& FreeScarab();

  std::vector<Ref<SotdCwRetriggerScarab>> scarabs;
  RoutineHandle windingUp;
};

// Wilds in their last spin say goodbye, unless they have won.
class DelayedFinalCWAnimation : public Step {
 public:
  void Describe(Fields& fields) override;

  bool ignoreSymoblsInWins = false;  // else nobody does
  Ref<WinsForwarder> winsForwarder;
  Ref<DovelCountdownWildController> cwController;
  Ref<SymbolAnimationPlayer> symbolAnimationPlayer;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnWins(const WinList& newWins) { wins = newWins; }

  WinList wins;
};

// Wilds that have turned for a bonus turn back when it has not come.
class DelayedCWBonusFailAnimation : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(smartPlayer)); }

  Ref<DovelSmartAnimationPresentation> smartPlayer;

 protected:
  Routine DelayForTime() override;
};

// A player who comes back to the middle of the free games finds their wilds.
class DovelCountdownWildPowerHitController : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, cdController, resetFreeGames)); }

  Ref<CountdownWildDataForwarder> dataForwarder;
  Ref<DovelCountdownWildController> cdController;
  bool resetFreeGames = false;  // they have yet to begin: the wild that comes with them lies there already

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnWildData(const ICountdownWildParameters& parameters) { currentParameters = parameters; }

  std::optional<ICountdownWildParameters> currentParameters;
};

class DovelDelayedFreeGamesWildCleanUp : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cdwController)); }

  Ref<DovelCountdownWildController> cdwController;

 protected:
  void Perform() override;
};

}  // namespace Games::SphrDvl_5R

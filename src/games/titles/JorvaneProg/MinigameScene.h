#pragma once

#include "games/core/dash/returns/LegacyDashDataUpdaters.h"
#include "games/core/flow/IOffer.h"
#include "games/core/idle/IdleController.h"
#include "games/core/media/sounds/DelayedAudio.h"
#include "games/core/reels/ReelController.h"

// What the scenes of the minigames, and the base game around them, do in their own way.
namespace Games::JorvaneProg {

// A minigame waits for the player to spin. When he does not, it goes on by itself.
class JorvaneProgMinigameAutospinner : public Shared::Step, public virtual Shared::IOffer {
 public:
  void Describe(Fields& fields) override { fields(NAMED(delayBeforeAutoSpin)); }

  bool WaitsForThePlayer() const override { return IsAwaited() && WhatToTouch(); }
  SceneObject* WhatToTouch() const override;  // the spin button

  float delayBeforeAutoSpin = 30;  // in seconds

 protected:
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  Routine SpinLater();
};

// Nothing but a spin or the rules ends the idling of a minigame.
class JorvaneProgMinigameIdleController : public Shared::IdleController {
 protected:
  void OnCreated() override;
};

// A sound that loops goes on when its scene is hidden, for as long as somebody else keeps it loaded.
class MultiSceneDelayedAudio : public Shared::DelayedAudio {
 protected:
  void OnDisabled() override;
};

// The reels of a minigame stand as they are listed whenever the player comes there.
class JorvaneProgFreeGamesReelController : public Shared::ReelController {
 public:
  void Describe(Fields& fields) override;

  std::vector<int> freeGamesColdStops;

 protected:
  void OnEnabled() override { ShowColdStops(); }
  void Initialize(std::optional<int> reelHeight, const Shared::SymbolNames& reelStrips,
                  const Shared::PaylinePatterns& paylinePatterns, std::vector<int> coldReelStops) override;

 private:
  void ShowColdStops();
};

// Only the way home from a minigame is the end of a feature.
class JorvaneBonusCompleteDashDataUpdater : public Shared::LegacyBonusCompleteDashDataUpdater {
 protected:
  bool TranisitionToBaseGameComplete() const override;
};

}  // namespace Games::JorvaneProg

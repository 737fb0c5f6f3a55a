/*
 * Lets the free games end early, as soon as the controller reports that all are off the reel. The
 * scene and the autoplay step each combine that report with the answer of their base class, while
 * the two conditions are worked out anew whenever free games parameters arrive.
 */
#pragma once

#include "GrizzelThrummController.h"
#include "games/bonuses/freegames/FreeGamesDash.h"
#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"

// The free games last until both cows are home, though there may be more of them left.
namespace Games::Fennoway_5R {

class FnwFreeGamesSceneController : public FreeGamesPowerHitScene {
 public:
  void Describe(Fields& fields) override;

  Ref<GrizzelThrummController> grizzelThrummController;

 protected:
  bool NoFreeGamesRemaining() const override {
    // Either reason is enough, and the controller is asked only while games remain.
    return FreeGamesPowerHitScene::NoFreeGamesRemaining() || grizzelThrummController->AreAllOffReel();
  }
};

class FnwEnableAutoPlay : public FreeGamesEnableAutoPlay {
 public:
  void Describe(Fields& fields) override;

  Ref<GrizzelThrummController> grizzelThrummController;

 protected:
  bool AnyFreeGamesRemaining() const override {
    // The mirror image of NoFreeGamesRemaining: autoplay needs both games left and a cow on the
    // reel.
    return FreeGamesEnableAutoPlay::AnyFreeGamesRemaining() && !grizzelThrummController->AreAllOffReel();
  }
};

// The last free game that there can be has been played.
class FnwMaxFreeGamesCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(freeGamesParameters)); }

  Ref<FreeGamesParametersForwarder> freeGamesParameters;

 protected:
  void OnCreated() override;

 private:
  void OnFreeGamesParameters(const IFreeGamesParameters& parameters) {
    // An early end does not pass this: 5 used of 8 awarded fails, wherever the cows are.
    SetPasses(parameters.FreeGamesUsed == parameters.FreeGamesAwarded);
  }
};

// There won't be another one.
class FnwLastFreeGameCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(grizzelThrummController, freeGamesParametersForwarder)); }

  Ref<GrizzelThrummController> grizzelThrummController;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnFreeGamesParameters(const IFreeGamesParameters& parameters) {
    // With 3 games remaining it still passes if all are off the reel at that moment. A later
    // change there counts only when the next parameters arrive.
    SetPasses(parameters.FreeGamesRemaining == 0 || grizzelThrummController->AreAllOffReel());
  }
};

}  // namespace Games::Fennoway_5R

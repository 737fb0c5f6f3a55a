/*
 * Adds the cow controller to the described fields and connects both conditions to the free games
 * parameters. Each forwarder must be set before OnCreated, which subscribes to it without a check;
 * after that, arriving data drives the result.
 */
#include "FnwFreeGames.h"

namespace Games::Fennoway_5R {

static const Registered<FnwFreeGamesSceneController> registeredFnwFreeGamesSceneController;
static const Registered<FnwEnableAutoPlay> registeredFnwEnableAutoPlay;
static const Registered<FnwMaxFreeGamesCondition> registeredFnwMaxFreeGamesCondition;
static const Registered<FnwLastFreeGameCondition> registeredFnwLastFreeGameCondition;

void FnwFreeGamesSceneController::Describe(Fields& fields) {
  // The base call keeps the inherited fields in the description.
  FreeGamesPowerHitScene::Describe(fields);
  fields(NAMED(grizzelThrummController));
}

void FnwEnableAutoPlay::Describe(Fields& fields) {
  FreeGamesEnableAutoPlay::Describe(fields);
  fields(NAMED(grizzelThrummController));
}

void FnwMaxFreeGamesCondition::OnCreated() {
  freeGamesParameters->DataReceived.Add(this, &FnwMaxFreeGamesCondition::OnFreeGamesParameters);
}

void FnwLastFreeGameCondition::OnCreated() {
  freeGamesParametersForwarder->DataReceived.Add(this, &FnwLastFreeGameCondition::OnFreeGamesParameters);
}

}  // namespace Games::Fennoway_5R

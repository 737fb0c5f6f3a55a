/*
 * Asks the GameController to move to the next location and finishes either at once or when a
 * transition has brought the player back to the scene that holds this step. While it waits, it
 * listens to FinishedTransition; Rest takes that handler away again.
 */
#include "StartTransitionDelay.h"

#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<StartTransitionDelay> registeredStartTransitionDelay;

void StartTransitionDelay::Perform() {
  const auto game = GameController::Instance();
  const bool leaves = game && game->TransitionToNextLocation();
  // Waiting needs a transition that really starts and a controller to report its end; otherwise
  // the step would never finish.
  if (!waitForReturnTransition || !leaves || !game->transitionController) return Finish();
  game->transitionController->FinishedTransition.AddUnique(this, &StartTransitionDelay::TransitionFinished);
}

void StartTransitionDelay::Rest() {
  const auto game = GameController::Instance();
  if (!game || !game->transitionController) return;
  game->transitionController->FinishedTransition.Remove(this, &StartTransitionDelay::TransitionFinished);
}

// The scenes of a game are loaded under the names by which they are known.
void StartTransitionDelay::TransitionFinished(const std::string& sceneName) {
  const SceneObject* const scene = Scenes::Instance().Find(sceneName);
  // The step may sit anywhere below the scene, so its parents are searched up to the root. Arrival
  // in another scene, or a name that Find can't resolve, matches none of them and the wait goes
  // on.
  for (const SceneObject* above = &Owner(); above; above = above->Parent()) {
    if (above == scene) return Finish();
  }
}

}  // namespace Games::Shared

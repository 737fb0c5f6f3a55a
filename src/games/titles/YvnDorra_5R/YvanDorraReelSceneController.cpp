/*
 * Leads the player from one bonus straight into waiting free games. UpdateData remembers the game
 * that the latest data names, and TakeControl acts on it, so the data must come first.
 */
#include "YvanDorraReelSceneController.h"

#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::YvnDorra_5R {

static const Registered<YvanDorraReelSceneController> registeredYvanDorraReelSceneController;

void YvanDorraReelSceneController::UpdateData(const ForwarderData& data) {
  currentGameName = data.FetchData<std::string>("Game").value_or("");
}

// No popup may come between two bonuses.
void YvanDorraReelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool goesOn = AnotherBonus() && std::ranges::count(reasons, GameControlReason::Transition) > 0;
  // The old setting is kept and put back right after the base class has run, so popups disabled
  // for another reason stay disabled.
  const bool usually = std::exchange(disablePopups, disablePopups || goesOn);
  ReelSceneController::TakeControl(reasons);
  disablePopups = usually;
  if (!goesOn) return;
  GameController::Instance()->SetGameLocation("Base", "FreeGames");
  if (const auto locations = GameLocationManager::Instance()) locations->SetGameLocation("Base", "FreeGames", true);
  GameController::Instance()->TransitionToNextLocation();
}

}  // namespace Games::YvnDorra_5R

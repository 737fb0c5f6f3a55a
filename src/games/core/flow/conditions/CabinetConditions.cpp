/*
 * Answers questions about the game, the dash and the casino as conditions. Some ask the managers
 * afresh on each call of Passes, while the two on the bet go by what BetIndexChangedEvent last
 * reported. Where a condition tells of changes, it either passes on a manager's event or, for the
 * player's turn, compares the answer between updates.
 */
#include "CabinetConditions.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<GameHasControlCondition> registeredGameHasControlCondition;
static const Registered<CabinetAutoPlayCondition> registeredCabinetAutoPlayCondition;
static const Registered<PlayersTurnCondition> registeredPlayersTurnCondition;
static const Registered<PopupQueuedCondition> registeredPopupQueuedCondition;
static const Registered<CabinetMaxBetCondition> registeredCabinetMaxBetCondition{
    "Games.SphrDvl_5R.DovelAtMaxBetCondition"};
static const Registered<CurrentBetStopCondition> registeredCurrentBetStopCondition;

bool GameHasControlCondition::Passes() const { return GameLoadUtility::GameHasControl(); }

void GameHasControlCondition::OnStarted() {
  const Ref<GameController> game = GameController::Instance();
  // Without a controller there is nothing to subscribe to: Passes still answers, but this
  // condition announces no change.
  if (!game) return;
  game->TakingControl.Add(this, &GameHasControlCondition::TakingControl);
  game->ReleasingControl.Add(this, &GameHasControlCondition::ReleasingControl);
}

bool CabinetAutoPlayCondition::Passes() const {
  return ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled;
}

bool PlayersTurnCondition::Passes() const { return ICabinetManager::Instance()->IsDashEnabled(); }

void PlayersTurnCondition::Update() {
  // The exchange stores the new answer and yields the old one, so each change is told once. With
  // lastTold false and the dash enabled, false != true tells listeners true; the next update
  // compares true with true and stays silent.
  if (const bool passes = Passes(); std::exchange(lastTold, passes) != passes) ConditionChangedEvent(passes);
}

bool PopupQueuedCondition::Passes() const { return Integration::ICasinoManager::Instance()->PopupQueued(); }

void CabinetMaxBetCondition::OnCreated() {
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &CabinetMaxBetCondition::BetIndexChanged);
}

void CabinetMaxBetCondition::BetIndexChanged(int, bool maxBet) {
  // Stored before the event, so that a listener calling Passes gets the new answer.
  passes = maxBet;
  ConditionChangedEvent(maxBet);
}

void CurrentBetStopCondition::OnStarted() {
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &CurrentBetStopCondition::BetIndexChanged);
}

void CurrentBetStopCondition::BetIndexChanged(int betIndex, bool) {
  SetPasses(ComparisonTypeUtils::Compare(betStopComparision, betIndex, betStop));
}

}  // namespace Games::Shared

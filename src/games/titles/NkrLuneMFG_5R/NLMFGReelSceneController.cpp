#include "NLMFGReelSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::NkrLuneMFG_5R {

static const Registered<NLMFGReelSceneController> registeredNLMFGReelSceneController;
static const Registered<NLMFGReelSceneControllerWithFeatures> registeredNLMFGReelSceneControllerWithFeatures;
static const Registered<NLMFGFreeGamesReelSceneController> registeredNLMFGFreeGamesReelSceneController;

template <class Scene>
void BonusChoiceScene<Scene>::UpdateData(const ForwarderData& location) {
  currentGameName = location.FetchData<std::string>("Game").value_or("");
}

template <class Scene>
void BonusChoiceScene<Scene>::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool goesOn = std::count(reasons.begin(), reasons.end(), GameControlReason::Transition) && AnotherBonus();
  const bool usually = std::exchange(this->disablePopups, this->disablePopups || goesOn);
  Scene::TakeControl(reasons);
  this->disablePopups = usually;
  if (!goesOn) return;
  const auto game = GameController::Instance();
  game->SetGameLocation("Base", "BonusChoice");
  if (const auto locations = GameLocationManager::Instance()) {
    locations->SetGameLocation("Base", "BonusChoice", true);
  }
  game->TransitionToNextLocation();
}

template class BonusChoiceScene<ReelSceneController>;
template class BonusChoiceScene<ReelsceneControllerWithFeatures>;

// The free games

static constexpr char command[] = "SpecialCommand";

static std::map<std::string, INetworkData>& RequestItems() {
  return GameController::Instance()->RequestManager().AdditionalRequestData;
}

void NLMFGFreeGamesReelSceneController::Describe(Fields& fields) {
  FreeGamesPowerHitScene::Describe(fields);
  fields(NAMED(brokkaLendeButton, BKLPressedGraphic, pickButtonPressedDelay, offer));
}

void NLMFGFreeGamesReelSceneController::OnStarted() {
  FreeGamesPowerHitScene::OnStarted();
  ShowPressed(false);
}

void NLMFGFreeGamesReelSceneController::OnFreeGamesParametersreceived(const IFreeGamesParameters& parameters) {
  FreeGamesPowerHitScene::OnFreeGamesParametersreceived(parameters);
  freeGamesUsed = parameters.FreeGamesUsed;
}

void NLMFGFreeGamesReelSceneController::ShowPressed(bool pressed) {
  brokkaLendePressed = pressed;
  if (BKLPressedGraphic) BKLPressedGraphic->SetActive(pressed);
}

void NLMFGFreeGamesReelSceneController::HearButton(bool hear) {
  if (offer) offer->SetActive(hear);
  if (!brokkaLendeButton) return;
  brokkaLendeButton->ButtonPressed.Remove(this, &NLMFGFreeGamesReelSceneController::PickButtonPressed);
  if (hear) brokkaLendeButton->ButtonPressed.Add(this, &NLMFGFreeGamesReelSceneController::PickButtonPressed);
}

void NLMFGFreeGamesReelSceneController::PickButtonPressed(const std::string&) {
  HearButton(false);
  ShowPressed(true);
  pickButtonPressedDelay->PerformDelayAction({});
}

// Nothing has to be found again of games that are given back.
bool NLMFGFreeGamesReelSceneController::PerformPlay() {
  if (brokkaLendePressed) {
    RequestItems()[command] = Integration::StringData(command, "Pressed");
  } else {
    RequestItems().erase(command);
  }
  const bool plays = FreeGamesPowerHitScene::PerformPlay();
  if (brokkaLendePressed) {
    RequestItems()["PowerHit"] = PowerHitServerRequestData::ClearPowerHitData();
  } else if (plays) {
    HearButton(freeGamesRemaining > 1);  // the last one is under way
  }
  return plays;
}

// The button may be pressed again while a play is under way. That counts for the next one.
static bool GivesGamesBack() { return RequestItems().contains(command); }

void NLMFGFreeGamesReelSceneController::PrepareSpin() {
  if (!GivesGamesBack()) return FreeGamesPowerHitScene::PrepareSpin();
  Integration::ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  HideEligibleWins();
  if (winCycleController) winCycleController->ClearWins();
}

void NLMFGFreeGamesReelSceneController::PreSpinDelayFinished(IDelayElement& step) {
  if (!GivesGamesBack()) FreeGamesPowerHitScene::PreSpinDelayFinished(step);
}

void NLMFGFreeGamesReelSceneController::AllDataForwarded(const std::string& received) {
  FreeGamesPowerHitScene::AllDataForwarded(received);
  if (!Integration::IsSpin(received) || !GivesGamesBack()) return;
  brokkaLendePressed = false;  // that it was is seen until the player has left
  postSpinFlow->PerformDelayAction({this, &NLMFGFreeGamesReelSceneController::PostSpinDelayFinished});
}

void NLMFGFreeGamesReelSceneController::HideScene() {
  HearButton(false);
  if (GameController::Instance()) RequestItems().erase(command);
  ShowPressed(false);
  FreeGamesPowerHitScene::HideScene();
}

// Before the first game nothing has happened that a player who comes back would have to look at.
void NLMFGFreeGamesReelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool usually =
      std::exchange(enableAutoPlayOnPowerHitRecovery, enableAutoPlayOnPowerHitRecovery || freeGamesUsed == 0);
  FreeGamesPowerHitScene::TakeControl(reasons);
  enableAutoPlayOnPowerHitRecovery = usually;
}

}  // namespace Games::NkrLuneMFG_5R

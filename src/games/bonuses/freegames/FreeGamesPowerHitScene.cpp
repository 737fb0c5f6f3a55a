#include "FreeGamesPowerHitScene.h"

#include "games/core/flow/GameController.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<FreeGamesPowerHitScene> registeredFreeGamesPowerHitScene;
static const Registered<FreeGamesPowerHitSceneWithFeatures> registeredFreeGamesPowerHitSceneWithFeatures;

static constexpr char powerHit[] = "PowerHit";

// The casino sends it with each spin, until the scene is left.
static void SendWithSpins(const INetworkData& powerhitData) {
  GameController::Instance()->RequestManager().AdditionalRequestData[powerHit] = powerhitData;
}

static void SendNoLongerWithSpins() {
  if (const auto game = GameController::Instance()) game->RequestManager().AdditionalRequestData.erase(powerHit);
}

void FreeGamesPowerHitScene::Describe(Fields& fields) {
  ReelSceneController::Describe(fields);
  fields(NAMED(freeGamesForwarder, enableAutoPlayOnPowerHitRecovery));
}

void FreeGamesPowerHitScene::OnStarted() {
  if (freeGamesForwarder) {
    freeGamesForwarder->DataReceived.Add(this, &FreeGamesPowerHitScene::OnFreeGamesParametersreceived);
  }
  ReelSceneController::OnStarted();
}

bool FreeGamesPowerHitScene::PerformPlay() {
  SendWithSpins(PowerhitData());
  return ReelSceneController::PerformPlay();
}

void FreeGamesPowerHitScene::HideScene() {
  SendNoLongerWithSpins();
  ReelSceneController::HideScene();
}

void FreeGamesPowerHitScene::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool staysAtRest =
      std::exchange(powerhitRecovery, false) && (!enableAutoPlayOnPowerHitRecovery || LeadsElsewhere());
  const bool usually = std::exchange(startAutoPlay, startAutoPlay && !staysAtRest);
  ReelSceneController::TakeControl(reasons);
  startAutoPlay = usually;
}

void FreeGamesPowerHitScene::OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                                                  const INetworkData& persistentData) {
  ReelSceneController::OnPowerHitGameLoaded(feature, powerhitData, persistentData);
  powerhitRecovery |= IsHere(feature);
}

bool FreeGamesPowerHitScene::LeadsElsewhere() const {
  return NoFreeGamesRemaining() || (featureNameForwarder && !IsHere(featureNameForwarder->NextLocation()));
}

// A player who has left after such a spin goes there now.
void FreeGamesPowerHitScene::OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData& powerhitData,
                                                           const INetworkData& persistentData) {
  ReelSceneController::OnPowerHitGameReceivedControl(feature, powerhitData, persistentData);
  if (IsHere(feature) && LeadsElsewhere()) InvokeAllPlayElementsFinished();
}

// With features

void FreeGamesPowerHitSceneWithFeatures::Describe(Fields& fields) {
  ReelsceneControllerWithFeatures::Describe(fields);
  fields(NAMED(freeGamesForwarder));
}

void FreeGamesPowerHitSceneWithFeatures::OnStarted() {
  if (freeGamesForwarder) {
    freeGamesForwarder->DataReceived.Add(this, &FreeGamesPowerHitSceneWithFeatures::OnFreeGamesParametersreceived);
  }
  ReelsceneControllerWithFeatures::OnStarted();
}

void FreeGamesPowerHitSceneWithFeatures::HideScene() {
  SendNoLongerWithSpins();
  ReelsceneControllerWithFeatures::HideScene();
}

bool FreeGamesPowerHitSceneWithFeatures::LeadsElsewhere() const {
  if (freeGamesRemaining == 0) return true;
  const std::string next = featureNameForwarder ? featureNameForwarder->NextLocation() : sceneName;
  return !IsHere(next) && !(featureController && featureController->HasFeature(next));
}

void FreeGamesPowerHitSceneWithFeatures::TakeControl(const std::vector<GameControlReason>& reasons) {
  SendWithSpins(PowerHitServerRequestData::PowerHitData(0, {}));
  const bool inFeature = featureController && featureController->CurrentFeature();
  if (powerhitRecovery && (LeadsElsewhere() || inFeature)) startAutoPlay = false;
  ReelSceneController::TakeControl(reasons);
  startAutoPlay = true;
}

void FreeGamesPowerHitSceneWithFeatures::OnPowerHitGameLoaded(const std::string& feature,
                                                              const INetworkData& powerhitData,
                                                              const INetworkData& persistentData) {
  ReelsceneControllerWithFeatures::OnPowerHitGameLoaded(feature, powerhitData, persistentData);
  powerhitRecovery |= IsHere(feature) || (featureController && featureController->HasFeature(feature));
}

void FreeGamesPowerHitSceneWithFeatures::OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData&,
                                                                       const INetworkData&) {
  if (!IsHere(feature)) return;
  ReelSceneController::powerHit.GoOn();
  if (LeadsElsewhere()) return InvokeAllPlayElementsFinished();
  if (!startSpinOnPowerhitControl) {
    ICabinetManager::Instance()->SetGameControlledAutoPlay(true, !playCurrentlyExecuting);
  }
}

void FreeGamesPowerHitSceneWithFeatures::PostSpinDelayFinished(IDelayElement& step) {
  const bool staysInFeature =
      !featureController || featureController->NextFeature() == featureController->CurrentFeature();
  if (staysInFeature) return ReelsceneControllerWithFeatures::PostSpinDelayFinished(step);
  ICabinetManager::Instance()->SetGameControlledAutoPlay(false, true);
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  InvokeAllPlayElementsFinished();
  featureController->TransitionToNextFeature();
}

void FreeGamesPowerHitSceneWithFeatures::FeaturesCompleteFlowFinished(IDelayElement&) {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->DisableDash();
  if (freeGamesRemaining != 0) cabinet->SetGameControlledAutoPlay(true, true);
  playCurrentlyExecuting = false;
  InvokeAllPlayElementsFinished();
  if (featureNameForwarder && !IsHere(featureNameForwarder->NextLocation())) return;
  StartWinCycle();
}

}  // namespace Games::Shared

/*
 * Puts a pick screen ahead of the spins in a free games scene. IsPickScreenState tells from
 * hasPicked, spinsUsed and the current location whether the pick is still due, and the handlers
 * for control, loading and errors ask it. While it is due, startAutoPlay stays false; closing the
 * pick screen sets hasPicked and turns auto play on. HideScene clears the state for the next
 * visit.
 */
#include "CynDrasilFreeGamesScene.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::CynDrsl_5R {

static const Registered<CynDrasilFreeGamesScene> registeredCynDrasilFreeGamesScene;

void CynDrasilFreeGamesScene::Describe(Fields& fields) {
  FreeGamesPowerHitScene::Describe(fields);
  fields(NAMED(pickScreenFeatureName, pickScreen));
}

void CynDrasilFreeGamesScene::OnStarted() {
  FreeGamesPowerHitScene::OnStarted();
  // The scene has to set pickScreen, which is used without a test here and below.
  pickScreen->OnPickScreenClosed.Add(this, &CynDrasilFreeGamesScene::PickScreenClosed);
}

bool CynDrasilFreeGamesScene::IsPickScreenState() const {
  // Outranks the rest, because spinsUsed can still be 0 between the pick and the first spin.
  if (hasPicked) return false;
  // With 0 spins used the pick is due wherever the game stands; with 3 used, only if the forwarder
  // names the pick's feature.
  return spinsUsed < 1 || (featureNameForwarder && featureNameForwarder->CurrentLocation() == pickScreenFeatureName);
}

// The dash has been out of reach for the pick, and plays only when it is not.
void CynDrasilFreeGamesScene::PickScreenClosed() {
  hasPicked = true;
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  cabinet->EnableDash(false);
  cabinet->SetGameControlledAutoPlay(true, true);
}

void CynDrasilFreeGamesScene::OnFreeGamesParametersreceived(const IFreeGamesParameters& parameters) {
  // Stored before the base is called, so that anything it sets off already sees the new count.
  spinsUsed = parameters.FreeGamesUsed;
  FreeGamesPowerHitScene::OnFreeGamesParametersreceived(parameters);
}

void CynDrasilFreeGamesScene::TakeControl(const std::vector<GameControlReason>& reasons) {
  const auto isFor = [&](GameControlReason reason) { return std::count(reasons.begin(), reasons.end(), reason) > 0; };
  // Set ahead of the base call, so that the base takes control with the value for this visit.
  startAutoPlay = !IsPickScreenState();
  FreeGamesPowerHitScene::TakeControl(reasons);
  // A transition shows the screen without asking whether the pick is due, and goes first if both
  // reasons are given.
  if (isFor(GameControlReason::Transition)) {
    pickScreen->Show(true, true);
  } else if (isFor(GameControlReason::InitialLoad) && IsPickScreenState()) {
    pickScreen->PerformPowerhit();
  }
}

void CynDrasilFreeGamesScene::HideScene() {
  spinsUsed = 0;
  // Left true, it would set startAutoPlay on the next visit while a new pick is still due.
  hasPicked = false;
  FreeGamesPowerHitScene::HideScene();
}

void CynDrasilFreeGamesScene::ProcessError(const INetworkData& error) {
  FreeGamesPowerHitScene::ProcessError(error);
  // As long as the pick is due, an error for a spin command is passed on as a refusal of the pick.
  if (Integration::IsSpin(DataForwarderUtility::TextAt(error, "command")) && IsPickScreenState()) {
    pickScreen->PickRefused();
  }
}

// Coming back

void CynDrasilFreeGamesScene::OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                                                   const INetworkData& persistentData) {
  FreeGamesPowerHitScene::OnPowerHitGameLoaded(feature, powerhitData, persistentData);
  if (feature == pickScreenFeatureName && !IsHere(feature)) powerHit.ShowAsItStood();
  if (IsPickScreenState()) pickScreen->Show(false, false);
}

void CynDrasilFreeGamesScene::OnPowerHitGameReceivedControl(const std::string& feature,
                                                            const INetworkData& powerhitData,
                                                            const INetworkData& persistentData) {
  // The same choice as in TakeControl, made here too because control can also come back this way.
  startAutoPlay = !IsPickScreenState();
  FreeGamesPowerHitScene::OnPowerHitGameReceivedControl(feature, powerhitData, persistentData);
}

}  // namespace Games::CynDrsl_5R

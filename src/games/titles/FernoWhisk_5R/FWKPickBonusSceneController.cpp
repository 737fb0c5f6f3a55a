/*
 * Leads the player through a chain of pick presentations, each chosen by the name of the location
 * the game goes to. When one is complete it is cleaned up and the next location is looked up,
 * until the wheel bonus is done or no presentation fits; then the scene reports that all is
 * finished. A scene without a fitting entry falls back on the single presentation of the base
 * class. A restored game takes the same presentations in two stages: they are set up on loading
 * and begin to listen and run when the game receives control.
 */
#include "FWKPickBonusSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::FernoWhisk_5R {

using namespace DataForwarderUtility;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<FWKPickBonusSceneController> registeredFWKPickBonusSceneController;
static const Registered<FWKFeatureNameDataForwarder> registeredFWKFeatureNameDataForwarder;

// This location ends the chain of picks, and it is also the one where a restored game may already
// stand.
static constexpr char wheelBonus[] = "RazazeWheelBonus";

void FWKPickBonusSceneController::Describe(Fields& fields) {
  PickBonusSceneController::Describe(fields);
  fields(NAMED(pickPresentations, totalWinForwarder));
}

void FWKPickBonusSceneController::OnStarted() {
  PickBonusSceneController::OnStarted();
  totalWin.Listen(*this, totalWinForwarder, "TotalWinnings");
}

// What is picked

void FWKPickBonusSceneController::SetCurrentPickPresentation(bool useCurrentScene) {
  // The old choice goes first, so that a missing manager, an unknown place or an entry without a
  // presentation leaves none. Whoever finds a current grouping can therefore rely on its
  // presentation being set.
  currentPickPresentation.reset();
  const Ref<GameLocationManager> locations = GameLocationManager::Instance();
  if (!locations || !locations->Data()) return;
  const std::string& place = useCurrentScene ? locations->Data()->CurrentLocation : locations->Data()->NextLocation;
  const auto found = std::ranges::find(pickPresentations, place, &PickPresentationGrouping::pickFeatureName);
  if (found != pickPresentations.end() && found->pickBonusPresentation) currentPickPresentation = *found;
}

bool FWKPickBonusSceneController::PlayPickPresentation(bool useCurrentScene) {
  SetCurrentPickPresentation(useCurrentScene);
  if (!currentPickPresentation) return false;
  const auto presentation = currentPickPresentation->pickBonusPresentation;
  presentation->Initialize();
  // Listening begins after the set-up and before the start, so that a presentation that completes
  // at once is still heard.
  AwaitPick();
  presentation->StartPresentation();
  return true;
}

void FWKPickBonusSceneController::AwaitPick() {
  // AddUnique keeps a presentation that is awaited again from reporting its end twice.
  currentPickPresentation->pickBonusPresentation->AllPicksComplete.AddUnique(
      this, &FWKPickBonusSceneController::PickPresentationComplete);
}

void FWKPickBonusSceneController::OnTransitionInFlowComplete(IDelayElement&) {
  // The transition is still under way as far as the locations go, so the next one is asked for.
  // The single presentation is used only if none is found for it.
  if (!PlayPickPresentation(false) && pickPresenation) {
    pickPresenation->Initialize();
    pickPresenation->AllPicksComplete.AddUnique(this, &FWKPickBonusSceneController::SinglePickPresentationComplete);
    pickPresenation->StartPresentation();
  }
  transitionFlowCompleteHandler.Take()();
}

void FWKPickBonusSceneController::PickPresentationComplete() {
  if (!currentPickPresentation) return;
  // A copy is needed because PlayPickPresentation replaces the current grouping, while the name of
  // the finished one is still to be compared.
  const PickPresentationGrouping done = *currentPickPresentation;
  done.pickBonusPresentation->AllPicksComplete.Remove(this, &FWKPickBonusSceneController::PickPresentationComplete);
  done.pickBonusPresentation->Cleanup();
  // The order of the test matters: after the wheel bonus no further presentation is tried.
  // Otherwise the next one starts within the condition itself, and the scene ends only if there
  // was none to start.
  if (done.pickFeatureName == wheelBonus || !PlayPickPresentation(false)) InvokeAllPlayElementsFinished();
}

void FWKPickBonusSceneController::SinglePickPresentationComplete() {
  pickPresenation->AllPicksComplete.Remove(this, &FWKPickBonusSceneController::SinglePickPresentationComplete);
  InvokeAllPlayElementsFinished();
}

// The server has not taken the pick: the player may pick again.
void FWKPickBonusSceneController::ProcessError(const INetworkData& error) {
  if (!HasControl() || !currentPickPresentation || !Integration::IsSpin(TextAt(error, "command"))) return;
  const auto presentation = currentPickPresentation->pickBonusPresentation;
  // Running flows are interrupted before the clean-up, so that none of them goes on over the
  // renewed presentation. It is then given one pick and run in the way a restored game is.
  for (const DelayObject& flow : presentation->pickFlows) flow->InterruptReset(false);
  presentation->Cleanup();
  presentation->Initialize();
  presentation->UpdatePicksRemaining(1);
  presentation->RunOnPowerHit();
}

// The way in and out

void FWKPickBonusSceneController::ShowScene() {
  SceneControllerBase::ShowScene();
  Integration::ICasinoManager::Instance()->AllowPopups(!disablePopups, false);
}

void FWKPickBonusSceneController::HideScene() {
  // All presentations are cleaned, not just the current one, since several may have been played in
  // one visit. The single one has its turn only when there is no list.
  for (const PickPresentationGrouping& each : pickPresentations) {
    if (each.pickBonusPresentation) each.pickBonusPresentation->Cleanup();
  }
  if (pickPresentations.empty() && pickPresenation) pickPresenation->Cleanup();
  SceneControllerBase::HideScene();
}

void FWKPickBonusSceneController::PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) {
  // With a list the outro of PickBonusSceneController is passed over: the current presentation is
  // stopped here, and the common base carries out the change of scene.
  if (pickPresentations.empty()) return PickBonusSceneController::PerformSceneOutro(nextScene, transitionFinished);
  if (currentPickPresentation) currentPickPresentation->pickBonusPresentation->StopPresentation();
  SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
}

// The player comes back

// What waits for him is always a new pick: the last one has led there. The sheet lies over the wheel again, though he
// may have pulled it away.
void FWKPickBonusSceneController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  SetCurrentPickPresentation(false);
  if (currentPickPresentation) {
    const auto presentation = currentPickPresentation->pickBonusPresentation;
    presentation->Initialize();
    presentation->UpdatePicksRemaining(1);
  }
  // The saved total is given as both the total and the spin's win, and the count is slammed so
  // that it does not run up again. Without a win the cabinet is left alone.
  if (totalWin > 0) {
    const auto cabinet = ICabinetManager::Instance();
    cabinet->SetIncrementScore(true);
    cabinet->SetSpinResult({.TotalWinnings = totalWin, .SpinWinnings = totalWin});
    cabinet->SlamRollup();
  }
  powerHit.ShowAsItStood({this, &FWKPickBonusSceneController::OnPowerHitLoadFlowComplete});
}

void FWKPickBonusSceneController::OnPowerHitLoadFlowComplete(IDelayElement&) {
  // The presentation is loaded only after the flow that restores the scene has ended.
  if (currentPickPresentation) currentPickPresentation->pickBonusPresentation->LoadOnPowerHit();
}

void FWKPickBonusSceneController::OnPowerHitGameReceivedControl(const std::string&, const INetworkData&,
                                                                const INetworkData&) {
  if (currentPickPresentation) {
    // On loading the presentation was only set up. Listening must begin before it runs, or the end
    // of the pick could go unheard and the chain would stop.
    AwaitPick();
    currentPickPresentation->pickBonusPresentation->RunOnPowerHit();
  }
  powerHit.GoOn({this, &FWKPickBonusSceneController::OnPowerHitControlFlowComplete});
}

void FWKPickBonusSceneController::OnPowerHitControlFlowComplete(IDelayElement&) {
  if (currentPickPresentation) {
    // The one pick shown since loading is taken back to zero here. With no presentation to wait
    // for, the scene is over at once, as nothing else would report its end.
    currentPickPresentation->pickBonusPresentation->UpdatePicksRemaining(0);
  } else {
    InvokeAllPlayElementsFinished();
  }
}

void FWKFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                            std::string& currentLocation, std::string& nextLocation) {
  FeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
  // The base class settles both locations first. If the wheel comes next and gems were saved, the
  // player is placed at the wheel already, so both locations are the same and he is not led there
  // from an earlier one.
  if (nextLocation == wheelBonus && Find(powerHitData, "GameData\\GemPickDataHolder")) currentLocation = nextLocation;
}

}  // namespace Games::FernoWhisk_5R

#include "ReelSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/rules/GameRulesController.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<ReelSceneController> registeredReelSceneController;

void ReelSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(featureName, startAutoPlay, reelController, featureNameForwarder, powerhitRNG, paylineContainer,
               winCycleController, performWinCycleBeforeTransition, disableCoinMeterRollup, autoUnpauseTournamentPanels,
               sendExpectedGameData, startSpinOnPowerhitControl));
  fields("symbolAnimationControllerMono", symbolAnimationController);
  fields("preSpinDelay", preSpinFlow);
  fields("postSpinDelay", postSpinFlow);
  fields("winCycleDelay", winCycleFlow);
  powerHit.Describe(fields, "powerHitGameLoadedDelay, powerHitGameControlDelay");
}

void ReelSceneController::OnCreated() {
  SceneControllerBase::OnCreated();
  ICabinetManager::Instance()->SlamSpinEvent.Add(this, &ReelSceneController::Cabinet_SlamSpinEvent);
}

// The spin

bool ReelSceneController::PerformPlay() {
  if (std::ranges::any_of(ReelControllers(), [](const auto& reels) { return reels->IsSpinning(); })) return false;
  GameLayerRequestManager& requests = GameController::Instance()->RequestManager();
  if (powerhitRNG) {
    powerhitRNG->SetSeed();
    requests.AdditionalRequestData["PowerHit"] =
        PowerHitServerRequestData::PowerHitData(-1, {powerhitRNG->PowerhitData()});
  }
  if (sendExpectedGameData) {
    requests.AdditionalRequestData["ExpectedGame"] = Integration::StringData("ExpectedGame", featureName);
  }
  playCurrentlyExecuting = true;
  PrepareSpin();
  preSpinFlow->PerformDelayAction({this, &ReelSceneController::PreSpinDelayFinished});
  return true;
}

// What still shows the last win may fail. The spin comes all the same.
void ReelSceneController::PrepareSpin() {
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  Guard(*this, "end of the win cycle", [this] {
    winCycleFlow->InterruptReset(true);
    if (paylineContainer) paylineContainer->HideAllPaylines(true);
    if (winCycleController) {
      winCycleController->StopWinCycle();
      winCycleController->ClearWins();
    }
  });
  const auto controllers = ReelControllers();
  reelsAwaited = controllers.size();
  reelsWillStart = true;
  slamsAtStart = false;
  for (const auto& reels : controllers) {
    reels->PrepareSpin();
    reels->ReelContainer()->ReelStarted.AddUnique(this, &ReelSceneController::ReelStarted);
    reels->ReelContainer()->AllReelsStopped.AddUnique(this, &ReelSceneController::ReelContainerStopped);
  }
  Guard(*this, "StopAnimations", [this] { RegisterSymbolAnimationController(false); });
}

void ReelSceneController::PreSpinDelayFinished(IDelayElement&) {
  for (const auto& reels : ReelControllers()) reels->Spin();
}

bool ReelSceneController::Slam() {
  bool slammed = false;
  for (const auto& reels : ReelControllers()) slammed |= reels->Slam();
  return slammed;
}

void ReelSceneController::Cabinet_SlamSpinEvent() {
  slamsAtStart = reelsWillStart;
  Slam();
}

void ReelSceneController::ReelStarted(int) {
  reelsWillStart = false;
  if (std::exchange(slamsAtStart, false)) StartRoutine(SlamInNextFrame());  // it has yet to say that it turns
}

Routine ReelSceneController::SlamInNextFrame() {
  co_await NextFrame();
  Slam();
}

void ReelSceneController::ReelContainerStopped() {
  if (reelsAwaited > 0 && --reelsAwaited == 0) ReelController_AllReelsStopped();
}

void ReelSceneController::ReelController_AllReelsStopped() {
  Guard(*this, "SetSymbolWindow", [this] { RegisterSymbolAnimationController(true); });
  postSpinFlow->PerformDelayAction({this, &ReelSceneController::PostSpinDelayFinished});
}

void ReelSceneController::PostSpinDelayFinished(IDelayElement&) {
  playCurrentlyExecuting = false;
  InvokeAllPlayElementsFinished();
  const bool leaving = featureNameForwarder && !IsHere(featureNameForwarder->NextLocation());
  if (autoUnpauseTournamentPanels && (!leaving || sceneName == "BaseGame")) {
    ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  }
  if (!leaving) StartWinCycle();
}

void ReelSceneController::StartWinCycle() {
  if (winCycleFlow) return winCycleFlow->PerformDelayAction({});
  // Nobody else counts the winnings and gives the dash back.
  const auto cabinet = ICabinetManager::Instance();
  cabinet->PlayWinRollupAnimation();
  cabinet->EnableDash(true);
}

void ReelSceneController::ProcessError(const INetworkData& error) {
  if (!Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  playCurrentlyExecuting = false;
  CancelSpin();
}

// It lacks reels, or they a strip. Where the game does not open, their strips may come with the spin that leads there.
bool ReelSceneController::CannotPlay() const {
  const auto game = GameController::Instance();
  const bool opensElsewhere = game && !game->IsIn(*this);
  return std::ranges::any_of(ReelControllers(), [&](const auto& reels) {
    if (reels && opensElsewhere && reels->AwaitsStrips()) return false;
    return !reels || Is(reels->ReelContainer()->State(), ReelState::None);
  });
}

// The reels know by now where to land. If they do not, they never will: the play goes on without them, so that the
// player has what the reply says of wins and coins.
void ReelSceneController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo && CannotPlay()) {
    return GameLayerRequestManager::TakeForRefused(command);
  }
  SceneControllerBase::AllDataForwarded(command);
  if (!Integration::IsSpin(command) || reelsAwaited == 0) return;
  if (std::ranges::all_of(ReelControllers(), [](const auto& reels) { return reels->WillLand(); })) return;
  Platform::Log::Error("The reply to a spin does not say where the reels stop.");
  CancelSpin();
  // The server has led the player elsewhere, and the word of it was lost.
  const bool isElsewhere = featureNameForwarder && !IsHere(featureNameForwarder->CurrentLocation());
  if (isElsewhere) return GameLayerRequestManager::TakeForRefused(command);
  ReelController_AllReelsStopped();
}

void ReelSceneController::CancelSpin() {
  reelsAwaited = 0;
  slamsAtStart = false;
  const auto controllers = ReelControllers();
  // Until they start, reels that are driven by clips are at rest.
  const bool isBefore = std::ranges::any_of(controllers, [](const auto& reels) {
    return HasAny(reels->ReelContainer()->State(), ReelState::PreparedForSpin | ReelState::Stopped);
  });
  if (std::exchange(reelsWillStart, false) && isBefore) preSpinFlow->InterruptReset(false);
  for (const auto& reels : controllers) reels->CancelSpin();
}

void ReelSceneController::RegisterSymbolAnimationController(bool registering) {
  if (!symbolAnimationController) return;
  if (registering) {
    symbolAnimationController->SetSymbolWindow(reelController->ReelContainer()->DisplayingSymbols());
  } else {
    symbolAnimationController->StopAnimations(true);
  }
}

void ReelSceneController::HideEligibleWins() {
  winCycleFlow->InterruptReset(true);
  if (paylineContainer) paylineContainer->HideAllPaylines(true);
  if (winCycleController) winCycleController->StopWinCycle();
  if (symbolAnimationController) symbolAnimationController->StopAnimations(false);
}

// The scene

void ReelSceneController::ShowScene() {
  const bool stoodStill = Owner().IsAside();
  SceneControllerBase::ShowScene();
  if (!stoodStill) RegisterSymbolAnimationController(true);
}

void ReelSceneController::HideScene() {
  const auto game = GameController::Instance();
  if (sendExpectedGameData && game) game->RequestManager().AdditionalRequestData.erase("ExpectedGame");
  if (!GameRulesController::AnyShowing()) HideEligibleWins();
  SceneControllerBase::HideScene();
}

void ReelSceneController::PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) {
  if (!performWinCycleBeforeTransition) return SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
  winCycleFlow->PerformDelayAction({this, [this, nextScene, transitionFinished](IDelayElement&) {
                                      SceneControllerBase::PerformSceneOutro(nextScene, transitionFinished);
                                    }});
}

// Not right after the player has come here: the way in may still be shown. Nor while the reels turn.
bool ReelSceneController::AllowTakeControlSpin() const {
  if (reelsAwaited > 0) return false;
  if (const auto locations = GameLocationManager::Instance()) {
    return locations->Data() && locations->Data()->PreviousLocation == locations->Data()->CurrentLocation;
  }
  return !featureNameForwarder || featureNameForwarder->CurrentLocation() == featureNameForwarder->NextLocation();
}

void ReelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  SceneControllerBase::TakeControl(reasons);
  // The line was lost in the middle of a spin. The dash is enabled at its end: another one now would get in its way,
  // and the server would take it as an answer to what this one leads to.
  if (!AwaitsPlay()) ICabinetManager::Instance()->DisableDash();
  const auto has = [&](GameControlReason reason) { return std::ranges::count(reasons, reason) > 0; };
  const bool waitsForFeature = !startSpinOnPowerhitControl && has(GameControlReason::InitialLoad);
  const bool staysHere = featureNameForwarder && IsHere(featureNameForwarder->NextLocation());
  if (startAutoPlay && HasControl() && !waitsForFeature) {
    ICabinetManager::Instance()->SetGameControlledAutoPlay(true, !playCurrentlyExecuting);
  } else if (!startAutoPlay && HasControl() && (has(GameControlReason::Transition) || staysHere)) {
    // Auto-play that the player has started before a feature goes on, also after news that have followed that.
    ICabinetManager::Instance()->SetGameControlledAutoPlay(std::nullopt, true);
  }
}

void ReelSceneController::ReleaseControl(GameControlReason reason) {
  SceneControllerBase::ReleaseControl(reason);
  ICabinetManager::Instance()->SetGameControlledAutoPlay(false, true);
}

void ReelSceneController::OnPowerHitGameLoaded(const std::string& feature, const INetworkData&, const INetworkData&) {
  if (IsHere(feature)) powerHit.ShowAsItStood();
}

void ReelSceneController::OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData&,
                                                        const INetworkData&) {
  if (!IsHere(feature)) return;
  powerHit.GoOn();
  if (startAutoPlay && !startSpinOnPowerhitControl) {
    ICabinetManager::Instance()->SetGameControlledAutoPlay(true, !playCurrentlyExecuting);
  }
}

}  // namespace Games::Shared

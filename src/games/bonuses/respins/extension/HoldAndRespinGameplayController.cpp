/*
 * Runs the feature from its start to its end. The builder in the game around hands a callback to
 * the blueprint, which hands it to the gameplay controller. There each flow, when it ends, calls
 * the next method: transition in, then turns of pre-spin, spin and post-spin, then win cycle,
 * summary and transition out, after which the callback leads back to the builder. Between turns
 * the controller waits for the player, and the forwarder's data decides whether another turn
 * follows. A resumed game comes in by two calls, first PowerhitSetup and then RunOnPowerHit.
 */
#include "HoldAndRespinGameplayController.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/dash/ButtonOnDash.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace Integration;
using CabinetInterface::ICabinetManager;

static const Registered<HoldAndRespinGameplayController> registeredHoldAndRespinGameplayController;
static const Registered<FreeGamesHoldAndRespinGameplayController> registeredFreeGamesHoldAndRespinGameplayController;
static const Registered<HoldAndRespinBlueprint> registeredHoldAndRespinBlueprint;
static const Registered<HoldAndRespinDynamicExtensionBuilder> registeredHoldAndRespinDynamicExtensionBuilder;

void HoldAndRespinGameplayController::Describe(Fields& fields) {
  fields(NAMED(reelController, dataForwarder, blackoutOnInitiationFlow, transitionInFlow, transitionOutFlow,
               preSpinFlow, postSpinFlow, winCycleFlow, summaryFlow, powerHitFlow, powerHitStartGameFlow, slamDetector,
               sendRequestForBlackoutInit));
}

void HoldAndRespinGameplayController::OnStarted() {
  // Added once for the life of the component, not per run, so data may also arrive between runs.
  // EnableSlamInput then refuses, as no callback is held.
  if (dataForwarder) dataForwarder->DataReceivedEvent.Add(this, &HoldAndRespinGameplayController::DataReceived);
}

bool HoldAndRespinGameplayController::IsFull() const {
  return static_cast<int>(dataForwarder->LockedReels().size()) >= reelController->Count();
}

// The way in

void HoldAndRespinGameplayController::InitializeRun(const Event<>& callback) {
  // Takes off what an earlier setup left, so that the cells' stop is handled once per turn even if
  // a run is set up twice, as when a resumed game begins anew.
  CleanupRun();
  FeatureCompleteCallback = callback;
  reelController->ReelContainer()->AllReelsStopped.Add(this, &HoldAndRespinGameplayController::CellsStopped);
  if (slamDetector) slamDetector->Initialize();
}

void HoldAndRespinGameplayController::CleanupRun() {
  reelController->ReelContainer()->AllReelsStopped.Remove(this, &HoldAndRespinGameplayController::CellsStopped);
  EnableSlamInput(false);
  if (slamDetector) slamDetector->Cleanup();
}

void HoldAndRespinGameplayController::StartFeature(const Event<>& callback) {
  InitializeRun(callback);
  // With no turns left and each cell locked there is nothing to turn, so the run goes straight to
  // the win cycle. If one cell is still open, or a turn is left, it takes the usual way in.
  if (dataForwarder->RemainingSpins() != 0 || !IsFull()) {
    return transitionInFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::StartPreSpin});
  }
  EnableSlamInput(false);
  if (sendRequestForBlackoutInit) SendSpinRequest();
  blackoutOnInitiationFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::StartWinCycle});
}

void HoldAndRespinGameplayController::PowerhitSetup(const Event<>& callback) {
  InitializeRun(callback);
  // Nothing waits for this flow; the run goes on when RunOnPowerHit is called.
  powerHitFlow->PerformDelayAction({});
}

void HoldAndRespinGameplayController::RunOnPowerHit() {
  powerHitStartGameFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::PowerHitStarted});
}

void HoldAndRespinGameplayController::PowerHitStarted(IDelayElement& step) {
  // With open cells the game stands where a turn has just ended: PostSpinFinished either waits for
  // the player or begins the win cycle.
  if (!IsFull()) return PostSpinFinished(step);
  if (!blackoutOnInitiationFlow) return StartWinCycle(step);
  EnableSlamInput(false);
  const auto locations = GameLocationManager::Instance();
  const bool isAwaited = locations && locations->Data() && IsPartOf(locations->Data()->NextLocation, "HoldAndRespin");
  // Unlike in StartFeature, the request also depends on the stored NextLocation, so a resumed game
  // asks only while that still points to this feature.
  if (sendRequestForBlackoutInit && isAwaited) SendSpinRequest();
  blackoutOnInitiationFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::StartWinCycle});
}

// A turn

void HoldAndRespinGameplayController::StartPreSpin(IDelayElement&) {
  ICabinetManager::Instance()->DisableDash();
  preSpinFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::PreSpinFinished});
}

void HoldAndRespinGameplayController::PreSpinFinished(IDelayElement&) {
  // The spin is not called directly but handed over to run once the game has control.
  GameLoadUtility::RunAfterGameReceivesControl({this, &HoldAndRespinGameplayController::Spin});
}

void HoldAndRespinGameplayController::Spin() {
  reelController->Spin();
  // If no cell turns, none will report a stop. The flag lets DataReceived end the turn instead,
  // and it is set before the request goes out so that the reply finds it.
  turnsNothing = !reelController->IsSpinning();
  SendSpinRequest();
}

// No wager goes along with it. The server keeps where the player is.
void HoldAndRespinGameplayController::SendSpinRequest() const {
  // Both locations are the feature itself, so the player stays in it from turn to turn.
  PowerHitFlows::SendSpin({StringData("Location", FeatureName), StringData("NextLocation", FeatureName)});
}

void HoldAndRespinGameplayController::DataReceived(bool) {
  // Counts the cells locked before this reply. With 15 cells, 14 locked before means that one is
  // turning and can be stopped early; with 15 there is nothing to stop.
  if (static_cast<int>(dataForwarder->PreviousLockedReels().size()) < reelController->Count()) EnableSlamInput(true);
  // Has to come after the line above: CellsStopped turns the input off again, and the other way
  // round it would stay on during the post-spin flow. The exchange clears the flag, so it holds
  // for one turn.
  if (std::exchange(turnsNothing, false)) CellsStopped();
}

void HoldAndRespinGameplayController::CellsStopped() {
  EnableSlamInput(false);
  postSpinFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::PostSpinFinished});
}

void HoldAndRespinGameplayController::PostSpinFinished(IDelayElement& step) {
  // The same input that stops turning cells now starts the next turn; see Slam.
  if (dataForwarder->RemainingSpins() != 0) return EnableSlamInput(true);
  EnableSlamInput(false);
  StartWinCycle(step);
}

void HoldAndRespinGameplayController::EnableSlamInput(bool enable) {
  // Turning on needs an active scene and a run whose callback is still held. Turning off is not
  // refused for either reason, so a cleanup gets through.
  if (!slamDetector || (enable && (!Owner().ActiveInScene() || !FeatureCompleteCallback))) return;
  // Removed before it is added, so that turning on twice still gives one call per press.
  slamDetector->SlamInputReceived.Remove(this, &HoldAndRespinGameplayController::Slam);
  if (enable) slamDetector->SlamInputReceived.Add(this, &HoldAndRespinGameplayController::Slam);
  slamDetector->Enable(enable);
  takesInput = enable;
}

SceneObject* HoldAndRespinGameplayController::WhatToTouch() const {
  return ButtonOnDash(slamDetector->dashButton->controlType);
}

void HoldAndRespinGameplayController::Slam() {
  // Off first, so that one press acts once. DataReceived or PostSpinFinished turns it on again.
  EnableSlamInput(false);
  // If there was nothing to stop, the press means the next turn. The element passed along is not
  // used by StartPreSpin; it merely fits the signature of a flow's callback.
  if (!reelController->Slam()) StartPreSpin(*preSpinFlow);
}

// The way out

void HoldAndRespinGameplayController::StartWinCycle(IDelayElement&) {
  winCycleFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::StartSummary});
}

void HoldAndRespinGameplayController::StartSummary(IDelayElement&) {
  summaryFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::SummaryFinished});
}

void HoldAndRespinGameplayController::SummaryFinished(IDelayElement&) {
  // The cells go before the transition out begins, so they aren't seen during it.
  reelController->EnableReelContainer(false);
  transitionOutFlow->PerformDelayAction({this, &HoldAndRespinGameplayController::FeatureComplete});
}

void HoldAndRespinGameplayController::FeatureComplete(IDelayElement&) {
  // Cleans up before the callback is called. If that starts another run, its handlers must not be
  // removed here.
  CleanupRun();
  InvokeFeatureComplete();
}

// Takes the callback out of the field before calling it, so input is refused from here on, and a
// run started from within can store its own.
void HoldAndRespinGameplayController::InvokeFeatureComplete() { FeatureCompleteCallback.Take()(); }

// In free games

void FreeGamesHoldAndRespinGameplayController::Describe(Fields& fields) {
  HoldAndRespinGameplayController::Describe(fields);
  fields(NAMED(lastFreeGameCondition, freeGamesSceneName, baseGameSceneName));
}

// Whatever the locations say: nobody else lets the player go on. After the last free game he goes home.
void FreeGamesHoldAndRespinGameplayController::FeatureComplete(IDelayElement& step) {
  const auto locations = GameLocationManager::Instance();
  // Without a location manager or its data this stays empty, so the check below fails and nothing
  // is saved.
  const GameLocationData at = locations && locations->Data() ? *locations->Data() : GameLocationData();
  const bool isActive = Owner().ActiveInScene(), wasLast = lastFreeGameCondition && lastFreeGameCondition->Passes();
  // The way back leads to the free games, or to the base game if this was the last one.
  const bool leadsBack = at.NextLocation == "FreeGames" || (wasLast && at.NextLocation == baseGameSceneName);
  if (!isActive || at.CurrentLocation != "FreeGames.HoldAndRespin" || !leadsBack) {
    Platform::Log::Warning("!!!FREE GAMES H&R COMPLETE WITH FG SCENE DISABLED OR INCORRECT LOCATIONS SET!!!");
    Platform::Log::Warning(
        std::string("FreeGamesHoldAndRespinGameplayController - Incorrect Scene Loaded and/or Location - "
                    "activeInHierarchy: ") +
        (isActive ? "True" : "False") + " -  CurrentLocation: " + at.CurrentLocation +
        " - NextLocation: " + at.NextLocation);
  } else if (lastFreeGameCondition) {
    // After the last free game the player is still placed in the free games, but with the base
    // game next. Otherwise both entries name the free games.
    PowerHitFlows::Save({StringData("Location", freeGamesSceneName),
                         StringData("NextLocation", wasLast ? baseGameSceneName : freeGamesSceneName)});
  }
  // Runs whether or not the locations were right, as the builder waits for the callback.
  HoldAndRespinGameplayController::FeatureComplete(step);
}

// The extension

void HoldAndRespinBlueprint::Describe(Fields& fields) {
  DynamicExtensionBlueprintBase::Describe(fields);
  fields(NAMED(powerhitFlow, gameplayController));
}

void HoldAndRespinBlueprint::Initialize() {
  // The controller sends this name with each request, so it has to be there before a run begins.
  if (gameplayController) gameplayController->FeatureName = FeatureName;
  DynamicExtensionBlueprintBase::Initialize();
}

void HoldAndRespinBlueprint::StartFeature(const Event<>& callback) {
  if (gameplayController) gameplayController->StartFeature(callback);
}

void HoldAndRespinBlueprint::PowerhitSetup(const Event<>& callback) {
  powerhitFlow->PerformDelayAction({});
  if (gameplayController) gameplayController->PowerhitSetup(callback);
}

void HoldAndRespinBlueprint::RunOnPowerHit() {
  if (gameplayController) gameplayController->RunOnPowerHit();
}

void HoldAndRespinDynamicExtensionBuilder::Describe(Fields& fields) {
  DynamicExtensionBuilderBase::Describe(fields);
  fields(NAMED(gameCameras, featureName, blueprintName, powerhitFlow));
}

void HoldAndRespinDynamicExtensionBuilder::InitializeBlueprint(Ref<IDynamicExtensionBlueprint> found) {
  // An extension of another type gives null here, and the builder then treats the feature as
  // having none.
  blueprint = found.As<HoldAndRespinBlueprint>();
  if (!blueprint) return;
  // Set before Initialize, which passes the name on to the controller.
  blueprint->FeatureName = featureName;
  blueprint->Initialize();
}

void HoldAndRespinDynamicExtensionBuilder::Relay(bool relays) {
  if (!blueprint) return;
  using Builder = HoldAndRespinDynamicExtensionBuilder;
  // Handlers are removed in either case, so that switching on twice doesn't report a jackpot
  // twice.
  blueprint->ProgressivePresentationStarted.Remove(this, &Builder::PresentationStarted);
  blueprint->ProgressivePresentationEnded.Remove(this, &Builder::PresentationEnded);
  if (!relays) return;
  blueprint->ProgressivePresentationStarted.Add(this, &Builder::PresentationStarted);
  blueprint->ProgressivePresentationEnded.Add(this, &Builder::PresentationEnded);
}

// Without its extension the feature is over at once. The player would wait for it for ever.
void HoldAndRespinDynamicExtensionBuilder::TransitionToFeature() {
  // Connected before the run begins, so that no jackpot shown in it is missed.
  Relay(true);
  if (blueprint) blueprint->SetCameraList(gameCameras);
  GameLoadUtility::RunAfterGameReceivesControl({this, &HoldAndRespinDynamicExtensionBuilder::StartFeature});
}

void HoldAndRespinDynamicExtensionBuilder::StartFeature() {
  if (!blueprint) return FeatureFinished();
  blueprint->StartFeature({this, &HoldAndRespinDynamicExtensionBuilder::FeatureFinished});
}

void HoldAndRespinDynamicExtensionBuilder::FeatureFinished() {
  // Disconnects before the game hears that the feature is over, since that may already set off the
  // next one.
  Relay(false);
  onFeatureComplete(std::string(featureName));
}

// Who left before the first turn sees it from the beginning.
void HoldAndRespinDynamicExtensionBuilder::LoadOnPowerHit(const INetworkData& powerhitData) {
  powerhitFlow->PerformDelayAction({});
  // Empty data means that no turn was saved. The choice is kept until RunOnPowerHit acts on it.
  beginsAnew = !powerhitData;
  if (blueprint) blueprint->PowerhitSetup({this, &HoldAndRespinDynamicExtensionBuilder::FeatureFinished});
}

void HoldAndRespinDynamicExtensionBuilder::RunOnPowerHit(const INetworkData&) {
  // The exchange makes the fresh start happen once. It passes through StartFeature, whose setup
  // replaces the one made by PowerhitSetup.
  if (std::exchange(beginsAnew, false)) return TransitionToFeature();
  if (!blueprint) return FeatureFinished();
  Relay(true);
  blueprint->RunOnPowerHit();
}

}  // namespace Games::Shared

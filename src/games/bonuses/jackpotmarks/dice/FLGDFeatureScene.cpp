/*
 * Leads the dice bonus from the way in to the way out, as a chain of flows that each name the
 * method to follow. OfferThrow registers with diceRollController and lets the player throw; from
 * then on its events lead: DiceThrownHandler asks the server, DiceFinishedHandler goes on to the
 * summary, and LeaveTable to the end. The handlers remove themselves when called, so OfferThrow
 * has to run again before another throw. Who comes back joins the same chain at the offer or at
 * the summary.
 */
#include "FLGDFeatureScene.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using namespace Integration;
using CabinetInterface::ICabinetManager;

static const Registered<FLGDFeatureScene> registeredFLGDFeatureScene;

void FLGDFeatureScene::Describe(Fields& fields) {
  FeatureSceneBase::Describe(fields);
  fields(NAMED(diceRollController, preTransitionInFlow, transitionInFlow, transitionOutFlow, idleFlow,
               idleInterruptedFlow, diceThrownFlow, summaryFlow, powerHitLoadedFlow, powerHitControlFlow));
}

void FLGDFeatureScene::OnStarted() {
  FeatureSceneBase::OnStarted();
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerErrorEvent.Add(this, &FLGDFeatureScene::ServerErrorHandler);
}

void FLGDFeatureScene::ShowScene() {
  FeatureSceneBase::ShowScene();
  ICabinetManager::Instance()->SetFreePlay(true);
}

void FLGDFeatureScene::HideScene() {
  FeatureSceneBase::HideScene();
  ICabinetManager::Instance()->SetFreePlay(false);
}

void FLGDFeatureScene::TakeControl(const std::vector<GameControlReason>&) {
  hasControl = true;
  ICasinoManager::Instance()->AllowPopups(false, false);
}

void FLGDFeatureScene::ReleaseControl(GameControlReason) {
  hasControl = false;
  diceRollController->ResetController();
  ICabinetManager::Instance()->SetFreePlay(false);
}

// The way in

void FLGDFeatureScene::TransitionToFeature() {
  preTransitionInFlow->PerformDelayAction({this, &FLGDFeatureScene::BeginTransition});
}

void FLGDFeatureScene::BeginTransition(IDelayElement&) {
  diceRollController->ResetController();
  transitionInFlow->PerformDelayAction({this, &FLGDFeatureScene::OfferThrow});
}

void FLGDFeatureScene::OfferThrow(IDelayElement&) {
  idleFlow->PerformDelayAction({});
  // After a failed throw DiceFinishedHandler is still registered, hence AddUnique. Activate comes
  // last, so that the handlers are there before the player can throw.
  diceRollController->DiceDragged.AddUnique(this, &FLGDFeatureScene::DiceDraggedHandler);
  diceRollController->DiceThrown.AddUnique(this, &FLGDFeatureScene::DiceThrownHandler);
  diceRollController->DiceFinished.AddUnique(this, &FLGDFeatureScene::DiceFinishedHandler);
  diceRollController->Activate();
}

// The throw

void FLGDFeatureScene::DiceDraggedHandler() {
  diceRollController->DiceDragged.Remove(this, &FLGDFeatureScene::DiceDraggedHandler);
  idleInterruptedFlow->PerformDelayAction({});
}

void FLGDFeatureScene::DiceThrownHandler() {
  diceRollController->DiceThrown.Remove(this, &FLGDFeatureScene::DiceThrownHandler);
  // Before the request, so that an error that comes at once still counts as the answer to this
  // throw.
  awaitsReply = true;
  GameController::Instance()->RequestManager().SendPick(PowerHitFlows::WithNextId({}));
  diceThrownFlow->PerformDelayAction({});
}

// They would roll for ever. The player may throw them once more.
void FLGDFeatureScene::ServerErrorHandler(const INetworkData& error) {
  if (!awaitsReply || !IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  awaitsReply = false;
  diceThrownFlow->InterruptReset(false);
  diceRollController->ResetController();
  // The flow is passed just to fill the parameter, which OfferThrow does not use.
  OfferThrow(*diceThrownFlow);
}

void FLGDFeatureScene::DiceFinishedHandler() {
  diceRollController->DiceFinished.Remove(this, &FLGDFeatureScene::DiceFinishedHandler);
  awaitsReply = false;
  ShowSummary(*summaryFlow);
}

void FLGDFeatureScene::ShowSummary(IDelayElement&) {
  summaryFlow->PerformDelayAction({this, &FLGDFeatureScene::LeaveTable});
}

void FLGDFeatureScene::LeaveTable(IDelayElement&) {
  transitionOutFlow->PerformDelayAction({this, &FLGDFeatureScene::EndFeature});
}

// Who comes back

bool FLGDFeatureScene::HasResult(const INetworkData& powerhitData) const {
  // A -1 on the first die stands for both.
  return powerhitData && diceRollController->SavedDice().front() != -1;
}

void FLGDFeatureScene::LoadOnPowerHit(const INetworkData& powerhitData) {
  // Turned on here as in ShowScene; HideScene and ReleaseControl turn it off.
  ICabinetManager::Instance()->SetFreePlay(true);
  ICasinoManager::Instance()->AllowPopups(false, false);
  if (!HasResult(powerhitData)) return powerHitLoadedFlow->PerformDelayAction({});
  powerHitLoadedFlow->PerformDelayAction({this, &FLGDFeatureScene::ShowDice});
  // DiceDraggedHandler, which otherwise performs this, is not registered on this way, as
  // OfferThrow is not run.
  idleInterruptedFlow->PerformDelayAction({});
}

void FLGDFeatureScene::RunOnPowerHit(const INetworkData& powerhitData) {
  // Joins the usual chain: at the summary when the dice are known, else at the offer, which also
  // registers the handlers.
  const auto next = HasResult(powerhitData) ? &FLGDFeatureScene::ShowSummary : &FLGDFeatureScene::OfferThrow;
  powerHitControlFlow->PerformDelayAction({this, next});
}

}  // namespace Games::Shared

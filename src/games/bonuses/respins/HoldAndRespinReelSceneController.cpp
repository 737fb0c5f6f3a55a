/*
 * Plays the spins of the bonus scene, and the one spin on a full grid that asks the server but
 * turns no reel. For that one, TakeControl notices the full grid on arrival and
 * CheckToSendSpinRequest sends the request. PrepareSpin then sets skipReelSpin, which leaves
 * ReelControllers empty, and AllDataForwarded clears it and ends the spin itself.
 */
#include "HoldAndRespinReelSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {

static const Registered<HoldAndRespinReelSceneController> registeredHoldAndRespinReelSceneController;

void HoldAndRespinReelSceneController::Describe(Fields& fields) {
  FreeGamesPowerHitScene::Describe(fields);
  fields(NAMED(holdAndRespinDataForwarder));
}

void HoldAndRespinReelSceneController::OnStarted() {
  FreeGamesPowerHitScene::OnStarted();
  if (!holdAndRespinDataForwarder) return;
  holdAndRespinDataForwarder->DataReceived.Add(this, &HoldAndRespinReelSceneController::HoldAndRespinDataReceived);
}

void HoldAndRespinReelSceneController::HoldAndRespinDataReceived(
    const HoldAndRespinDataForwarder::HoldAndRespinParameters& parameters) {
  holdAndRespinSpinsRemaining = parameters.GamesRemaining;
}

bool HoldAndRespinReelSceneController::IsFull() const {
  return holdAndRespinDataForwarder && holdAndRespinDataForwarder->GetNumberOfUnlockedReels() == 0;
}

bool HoldAndRespinReelSceneController::IsFullAndStays() const {
  return IsFull() && featureNameForwarder && IsHere(featureNameForwarder->NextLocation());
}

// The last question is asked here, as soon as the game may ask. Auto-play would ask it once more.
void HoldAndRespinReelSceneController::TakeControl(const std::vector<GameControlReason>& reasons) {
  const bool arrives = std::ranges::any_of(reasons, [](GameControlReason reason) {
    return reason == GameControlReason::Transition || reason == GameControlReason::InitialLoad;
  });
  const bool asks = arrives && IsFullAndStays();
  // Set before the base class takes control, so that it already finds a play under way. A flag
  // that was set before stays set.
  playCurrentlyExecuting |= asks;
  FreeGamesPowerHitScene::TakeControl(reasons);
  if (!asks) return;
  GameLoadUtility::RunAfterGameReceivesControl({this, &HoldAndRespinReelSceneController::CheckToSendSpinRequest});
}

// It is no wager, so it costs nothing.
void HoldAndRespinReelSceneController::CheckToSendSpinRequest() {
  // This runs later than TakeControl, so the grid and the next location are looked at again. A set
  // skipReelSpin means that such a spin is already on its way.
  if (skipReelSpin || !IsFullAndStays()) return;
  GameController::Instance()->RequestManager().SendSpin(PowerhitData());
  PerformPlay();
}

std::vector<Ref<IReelController>> HoldAndRespinReelSceneController::ReelControllers() const {
  return skipReelSpin ? std::vector<Ref<IReelController>>() : FreeGamesPowerHitScene::ReelControllers();
}

void HoldAndRespinReelSceneController::PrepareSpin() {
  // Decided before the answer comes, because the answer may change the cells that IsFull counts.
  skipReelSpin = IsFull();
  FreeGamesPowerHitScene::PrepareSpin();
}

void HoldAndRespinReelSceneController::AllDataForwarded(const std::string& command) {
  FreeGamesPowerHitScene::AllDataForwarded(command);
  // The order matters: for a command that is no spin, the exchange isn't reached and the flag
  // waits for the right answer.
  if (!Integration::IsSpin(command) || !std::exchange(skipReelSpin, false)) return;
  const bool leadsOn = featureNameForwarder && !IsHere(featureNameForwarder->NextLocation());
  const auto locations = GameLocationManager::Instance();
  if (locations && !leadsOn) locations->SetNextLocation("Base", false);
  // No reel turns, so no stopping reel can bring the spin to its end. The next location must be
  // set by now.
  PostSpinDelayFinished(*preSpinFlow);
}

void HoldAndRespinReelSceneController::ProcessError(const INetworkData& error) {
  FreeGamesPowerHitScene::ProcessError(error);
  // If it stayed set, CheckToSendSpinRequest would refuse to ask again.
  skipReelSpin = false;
}

}  // namespace Games::Shared

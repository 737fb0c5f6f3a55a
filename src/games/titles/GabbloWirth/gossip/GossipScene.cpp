/*
 * Runs the bonus from the pick to the report of its win. A press sends the pick; the reply makes
 * the scene controller present the calls, and their end finishes the scene. A player who returns
 * goes through GossipPowerhitController instead, which offers the pick or presents the calls and
 * raises PresentCallsComplete for the same end. The two dash updaters keep a copy of the
 * parameters through UpdateData, which has to come before they report the win.
 */
#include "GossipScene.h"

#include <charconv>

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::GabbloWirth {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<GossipPowerhitController> registeredGossipPowerhitController;
static const Registered<GossipBonusSceneController> registeredGossipBonusSceneController;
static const Registered<PickACharacterController> registeredPickACharacterController;
static const Registered<GossipBonusDashDataUpdater> registeredGossipBonusDashDataUpdater;
static const Registered<GabbloWirthBonusCompleteDashDataUpdater> registeredGabbloWirthBonusCompleteDashDataUpdater;

// The player comes back

void GossipPowerhitController::Describe(Fields& fields) {
  fields(NAMED(resumeToPickLoaded, delayedPresentCalls));
  fields("resumeToPickMono, resumeToCallMono", resumeToPick, resumeToCall);
}

// Something is saved since he has picked.
void GossipPowerhitController::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData,
                                                    const INetworkData&) {
  (powerhitData ? resumeToCall : resumeToPickLoaded)->PerformDelayAction({});
}

void GossipPowerhitController::OnPowerHitGameReceivedControl(const std::string&, const INetworkData& powerhitData,
                                                             const INetworkData&) {
  if (!powerhitData) return resumeToPick->PerformDelayAction({});
  delayedPresentCalls->PerformDelayAction({this, &GossipPowerhitController::InvokePresentCallsComplete});
}

// The scene

void GossipBonusSceneController::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(presentCalls, gossipPowerhitController));
}

void GossipBonusSceneController::OnCreated() {
  SceneControllerBase::OnCreated();
  if (!gossipPowerhitController) return;
  gossipPowerhitController->PresentCallsComplete.Add(this, &GossipBonusSceneController::CallsComplete);
}

void GossipBonusSceneController::AllDataForwarded(const std::string& command) {
  SceneControllerBase::AllDataForwarded(command);
  // Replies to other commands don't start the calls, nor does a spin reply before the game has
  // loaded or while the scene isn't running.
  if (!Integration::IsSpin(command) || !Running() || !GameLoadUtility::GameLoaded()) return;
  presentCalls->PerformDelayAction({this, [this](IDelayElement&) { InvokeAllPlayElementsFinished(); }});
}

// The pick

void PickACharacterController::Describe(Fields& fields) {
  fields(NAMED(outlineController, characterButtons));
  fields("onCharacterSelectedMono", onCharacterSelected);
}

void PickACharacterController::OnStarted() {
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerErrorEvent.Add(this, &PickACharacterController::ErrorHandler);
}

SceneObject* PickACharacterController::WhatToTouch() const {
  return delayActive && !characterButtons.empty() ? &characterButtons.front()->Owner() : nullptr;
}

void PickACharacterController::Perform() {
  static constexpr float flashTime = 0.5f;
  delayActive = true;
  awaitsReply = false;
  for (const auto& button : characterButtons) {
    button->SwitchOn(true);
    // Perform runs again after a refusal; AddUnique keeps a button from being heard twice, which
    // would send two picks for one press.
    button->ButtonPressed.AddUnique(this, &PickACharacterController::CharacterButton_ButtonPressed);
  }
  outlineController->SetAllOutlinesColor(outlineController->PromptColor());
  outlineController->FlashOutlines(flashTime);
}

void PickACharacterController::Rest() {
  // The flag lets this work once for each offer. A further call returns before it can switch off
  // outlines that have been lit since.
  if (!std::exchange(delayActive, false)) return;
  for (const auto& button : characterButtons) {
    button->ButtonPressed.Remove(this, &PickACharacterController::CharacterButton_ButtonPressed);
  }
  outlineController->StopFlash(false);
}

void PickACharacterController::CharacterButton_ButtonPressed(const std::string& buttonAction) {
  // The actions count from 1 and the pick from 0, so "3" is sent as "2". An action that isn't a
  // number leaves the 1 and picks the first.
  int number = 1;
  std::from_chars(buttonAction.data(), buttonAction.data() + buttonAction.size(), number);
  Finish();
  // Set before the pick goes out, so that an error that comes back at once is still taken for its
  // answer.
  awaitsReply = true;
  PowerHitFlows::SendPick(std::to_string(number - 1), {});
  onCharacterSelected->PerformDelayAction({});
}

void PickACharacterController::ErrorHandler(const INetworkData& error) {
  // Only a refused spin command after a pick has gone out offers the characters again; other
  // errors are left alone here.
  if (!awaitsReply || !Running()) return;
  if (Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) PerformDelayAction({});
}

// What it has won

void GossipBonusDashDataUpdater::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) return GeneralSetup();
  // Taking the data out lets each win be told once. It is taken even when CanUpdate refuses, so an
  // old win can't turn up with a later reply.
  const auto told = std::exchange(currentGossipBonusData, std::nullopt);
  if (!told || !CanUpdate()) return;
  currentSpin.SpinWinnings = static_cast<double>(told->TotalGossipBonusWin);
  currentSpin.TotalWinnings = CustomTotal("CurrentWinMeterValue");
  SetInstanceValues(false);
  ICabinetManager::Instance()->AllDataReceived();
}

void GabbloWirthBonusCompleteDashDataUpdater::Describe(Fields& fields) {
  BonusCompleteDashDataUpdater::Describe(fields);
  fields(NAMED(gossipBonusForwarder));
}

void GabbloWirthBonusCompleteDashDataUpdater::OnCreated() {
  BonusCompleteDashDataUpdater::OnCreated();
  if (gossipBonusForwarder) gossipBonusForwarder->dataListeners.push_back(this);
}

void GabbloWirthBonusCompleteDashDataUpdater::PreDataForwarded(const std::string& command) {
  BonusCompleteDashDataUpdater::PreDataForwarded(command);
  // PresentationComplete keeps the win, so that GetBonusTotalWin can still report it then; any
  // other command drops it.
  if (command != ServerCommands::PresentationComplete) currentGossipBonusData.reset();
}

double GabbloWirthBonusCompleteDashDataUpdater::GetBonusTotalWin(const std::string& bonusWinName) const {
  // While gossip data is held, it answers for whatever bonus name is asked.
  if (currentGossipBonusData) return static_cast<double>(currentGossipBonusData->TotalGossipBonusWin);
  return CustomTotal(bonusWinName);
}

double GabbloWirthBonusCompleteDashDataUpdater::BaseGameWin() const {
  // A server may count what the telephones pay among the wins of the spin, and nowhere else.
  const bool isTold = currentGossipBonusData || CustomTotal("BaseGameWin") + CustomTotal("B2") > 0;
  // "BaseGameWin" has to be there and be believable: with no gossip data, 0 beside a "B2" of 300
  // is returned as 0, while 0 beside 0 leaves the answer to the base class.
  return CustomData("BaseGameWin") && isTold ? CustomTotal("BaseGameWin") : BonusCompleteDashDataUpdater::BaseGameWin();
}

}  // namespace Games::GabbloWirth

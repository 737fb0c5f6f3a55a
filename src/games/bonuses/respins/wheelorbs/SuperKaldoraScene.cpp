/*
 * Runs the bonus as a chain of flows, each of which calls the next method when it finishes. A
 * press leads through Slam and the pre-spin flow to MakeSpinRequest; stopped reels or the last
 * reply lead to the post-spin flow, which ends in idling or in the win cycle and summary. Three
 * flags steer this: whether a press counts, whether the idle flow runs, and whether a reply is
 * awaited while nothing turns. The presenting reel and wheel index are saved and read back, so
 * that a player can return in the middle of the win cycle.
 */
#include "SuperKaldoraScene.h"

#include "SkdWheelController.h"
#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using namespace Integration;
using CabinetInterface::DashButtonType;
using CabinetInterface::ICabinetManager;
using namespace DataForwarderUtility;

static const Registered<SuperKaldoraScene> registeredSuperKaldoraScene;

static constexpr char expectedGame[] = "ExpectedGame";

void SuperKaldoraScene::Describe(Fields& fields) {
  SceneControllerBase::Describe(fields);
  fields(NAMED(reelController, skdDataforwarder, wheelController, preSpinFlow, postSpinFlow, idleFlow, winCycleFlow,
               summaryFlow, slamDetectorObject, reelContainer, musicController, featureName));
  powerHit.Describe(fields);
}

void SuperKaldoraScene::Initialize(SymbolList& triggerSymbolList, const std::string& gameName,
                                   const SymbolNames& reelStrips, int reelHeight,
                                   const std::vector<SkdMusicController::BonusMusicLevel>& musicLevels) {
  reelContainer->UpdateAvailableSymbols(triggerSymbolList, gameName, reelStrips, reelHeight);
  if (musicController) musicController->UpdateBgmClips(musicLevels);
}

void SuperKaldoraScene::OnStarted() {
  SceneControllerBase::OnStarted();
  if (slamDetectorObject) slamDetector = slamDetectorObject->Get<ISlamInputDetector>();
  reelController->AllReelsStopped.Add(this, &SuperKaldoraScene::StartPostSpinFlow);
}

void SuperKaldoraScene::SetPresentingReel(int cell) {
  // Stored before the event goes out, so listeners that ask for PresentingReel() or the total get
  // the new cell.
  presentingReel = cell;
  PresentingReelUpdated(cell);
}

std::int64_t SuperKaldoraScene::CurrentTotalWin() const {
  // With a blackout win of 500, 100 locked in cell 0, an open cell 1 and 250 locked in cell 2,
  // presenting cell 2 gives 850. At -1 the loop does not run and only the 500 remain.
  std::int64_t total = skdDataforwarder->BlackoutProgressiveWin;
  for (int i = 0; i <= presentingReel; ++i) {
    const SkdSymbolData* const symbol = skdDataforwarder->SymbolAt(i);
    if (symbol && symbol->Locked) total += symbol->Value;
  }
  return total;
}

// The player's press

void SuperKaldoraScene::ListenForPress(bool listen) {
  // Remembered even without a detector, since WaitsForThePlayer and TakeControl read it.
  listens = listen;
  if (!slamDetector) return;
  // Removed first in either case, so that listening twice in a row does not make one press count
  // double.
  slamDetector->SlamInputReceived.Remove(this, &SuperKaldoraScene::Slam);
  if (listen) slamDetector->SlamInputReceived.Add(this, &SuperKaldoraScene::Slam);
  slamDetector->Enable(listen);
}

// Whoever comes back to it after a popup finds it as it was. When the game opens here, its flows say what comes next.
void SuperKaldoraScene::TakeControl(const std::vector<GameControlReason>& reasons) {
  SceneControllerBase::TakeControl(reasons);
  ICabinetManager::Instance()->DisableDash();
  if (slamDetector) slamDetector->Initialize();
  ListenForPress(listens || std::ranges::count(reasons, GameControlReason::Transition) > 0);
}

void SuperKaldoraScene::ReleaseControl(GameControlReason reason) {
  SceneControllerBase::ReleaseControl(reason);
  if (!slamDetector) return;
  // The listens flag is left as it is; TakeControl reads it to restore the state from before the
  // popup.
  slamDetector->Enable(false);
  slamDetector->Cleanup();
}

// While the reels spin, listens is true as well, but a press then only stops them, so the game is
// not waiting.
bool SuperKaldoraScene::WaitsForThePlayer() const { return hasControl && listens && !reelController->IsSpinning(); }

SceneObject* SuperKaldoraScene::WhatToTouch() const {
  for (const auto& button : ICabinetManager::Instance()->DashButtons()->GetButtons(DashButtonType::Spin)) {
    const auto component = button.As<Component>();
    if (component && button->Enabled()) return &component->Owner();
  }
  return nullptr;
}

void SuperKaldoraScene::Slam() {
  // Turned off before anything else, so that a second press cannot start another turn while the
  // pre-spin flow runs.
  ListenForPress(false);
  // When the reels take the press, the turn under way goes on to its end and no new one is asked
  // for.
  if (reelController->Slam()) return;
  if (std::exchange(isIdling, false)) idleFlow->InterruptReset(false);
  preSpinFlow->PerformDelayAction({this, &SuperKaldoraScene::OnPreSpinFlowComplete});
}

void SuperKaldoraScene::OnPreSpinFlowComplete(IDelayElement&) {
  // The request waits until the game has control, as a popup may have taken it during the flow.
  GameLoadUtility::RunAfterGameReceivesControl({this, &SuperKaldoraScene::MakeSpinRequest});
}

// A turn

void SuperKaldoraScene::SendSpin(bool moveToNextLocation) {
  const std::string here = GetTriggeredFeatureName();
  PowerHitFlows::SendSpin(
      {StringData("Location", here), StringData("NextLocation", moveToNextLocation ? GetNextLocation() : here)});
}

// With a full grid nothing is left to turn. The server wants to be asked once more all the same: its answer says what
// the wheels have won, or what the full grid pays.
void SuperKaldoraScene::MakeSpinRequest() {
  GameController::Instance()->RequestManager().AdditionalRequestData[expectedGame] =
      StringData(expectedGame, featureName);
  if (!NoTurnLeft()) {
    reelController->Spin();
    SendSpin(false);
    // From here on a press reaches Slam again, where it goes to the turning reels first.
    ListenForPress(true);
  } else if (!skdDataforwarder->WheelSymbolReelIndices().empty() && wheelController) {
    wheelController->SendSpinRequest();
    // No reel turns here, so AllReelsStopped will not come and the flow has to be started
    // directly.
    StartPostSpinFlow();
  } else {
    // Set before the request goes out, so that its reply is recognised however soon it arrives.
    awaitsLastReply = true;
    SendSpin(true);
    SetNextLocation();
  }
}

// Back to the game that has led here, unless the same spin has won another bonus.
std::string SuperKaldoraScene::GetNextLocation() const {
  const auto locations = GameLocationManager::Instance();
  const std::string next = locations && locations->Data() ? locations->Data()->NextLocation : "";
  // With "Base" as the triggering game and the default feature name, a next location of
  // "Base.HoldAndRespin" is this bonus itself, so the result is "Base". Any location other than
  // these two is kept.
  const bool leadsOn = !next.empty() && next != "Base" && next != GetTriggeredFeatureName();
  return leadsOn ? next : skdDataforwarder->TriggeringGame;
}

void SuperKaldoraScene::SetNextLocation() const {
  if (const auto locations = GameLocationManager::Instance()) locations->SetNextLocation(GetNextLocation(), false);
}

void SuperKaldoraScene::AllDataForwarded(const std::string& command) {
  SceneControllerBase::AllDataForwarded(command);
  // After an ordinary turn the flag is false and the stopped reels start the flow instead. The
  // command is tested first, so data of another kind does not use up the flag.
  if (IsSpin(command) && std::exchange(awaitsLastReply, false)) StartPostSpinFlow();
}

void SuperKaldoraScene::ProcessError(const INetworkData& error) {
  if (!hasControl || !IsSpin(TextAt(error, "command"))) return;
  reelController->CancelSpin();
  // Slam has turned listening off and no reel turns, so without this the player could not ask
  // again after a failed last request.
  if (std::exchange(awaitsLastReply, false)) ListenForPress(true);
}

void SuperKaldoraScene::StartPostSpinFlow() {
  ListenForPress(false);
  postSpinFlow->PerformDelayAction({this, &SuperKaldoraScene::OnPostSpinFlowComplete});
}

void SuperKaldoraScene::OnPostSpinFlowComplete(IDelayElement&) {
  if (!NoTurnLeft()) {
    // Tells Slam that there is an idle flow to interrupt. Nothing waits for that flow, hence the
    // empty callback.
    isIdling = true;
    idleFlow->PerformDelayAction({});
    return ListenForPress(true);
  }
  ListenForPress(false);
  if (musicController) musicController->IsWinCycle = true;
  winCycleFlow->PerformDelayAction({this, &SuperKaldoraScene::OnWinCycleCompleted});
}

void SuperKaldoraScene::OnWinCycleCompleted(IDelayElement&) {
  summaryFlow->PerformDelayAction({this, &SuperKaldoraScene::OnSummaryFlowComplete});
}

void SuperKaldoraScene::HideScene() {
  SceneControllerBase::HideScene();
  listens = isIdling = awaitsLastReply = false;
  // MakeSpinRequest added this entry to the shared request data; left there, it would go out with
  // requests made after the bonus.
  if (const auto game = GameController::Instance()) game->RequestManager().AdditionalRequestData.erase(expectedGame);
  reelContainer->Uninitialize();
  WheelSpinIndex = -1;
  // Back to -1, so that the win cycle of the next bonus starts at cell 0.
  SetPresentingReel(-1);
}

// Who comes back

std::vector<INetworkData> SuperKaldoraScene::GetPowerhitData(bool moveToNextLocation) const {
  // PresentingReel and WheelSpinIndex are read back in OnPowerHitGameLoaded, so the names must
  // stay the same in both places.
  const std::string here = GetTriggeredFeatureName();
  return {StringData("Location", here), StringData("NextLocation", moveToNextLocation ? GetNextLocation() : here),
          IntData("PresentingReel", presentingReel), IntData("WheelSpinIndex", WheelSpinIndex),
          IntArrayData("WheelIndices", skdDataforwarder->WheelSymbolReelIndices())};
}

void SuperKaldoraScene::SavePowerhitData(bool moveToNextLocation) const {
  PowerHitFlows::Save(GetPowerhitData(moveToNextLocation));
}

void SuperKaldoraScene::OnPowerHitGameLoaded(const std::string& powerHitFeature, const INetworkData& powerhitData,
                                             const INetworkData&) {
  if (!IsHere(powerHitFeature)) return;
  // Comes before the test for data, so the scene is shown even when nothing was saved; both
  // indices then keep their values.
  powerHit.ShowAsItStood();
  if (!powerhitData) return;
  SetPresentingReel(static_cast<int>(LongAt(powerhitData, "GameData\\PresentingReel", -1)));
  WheelSpinIndex = static_cast<int>(LongAt(powerhitData, "GameData\\WheelSpinIndex", -1));
}

void SuperKaldoraScene::OnPowerHitGameReceivedControl(const std::string& powerHitFeature, const INetworkData&,
                                                      const INetworkData&) {
  if (!IsHere(powerHitFeature)) return;
  // A full grid outside hold-and-respin still needs the last request, so the player has to press
  // for it. Otherwise OnPostSpinFlowComplete decides between idling and the win cycle.
  const bool goesOn = skdDataforwarder->IsHoldAndRespin || !skdDataforwarder->AllLocked();
  powerHit.GoOn(
      {this, [this, goesOn](IDelayElement& step) { goesOn ? OnPostSpinFlowComplete(step) : ListenForPress(true); }});
}

}  // namespace Games::Shared

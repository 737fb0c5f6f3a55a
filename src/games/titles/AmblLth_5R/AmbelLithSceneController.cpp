/*
 * Runs the base game's scene and brings back a player whose wheel feature was not finished. The
 * forwarders supply featureData and lastWin, which must be there before OnPowerHitGameLoaded
 * compares them with the saved state. If spins are left to show, the win is withheld and the
 * casino's HUD is disabled. Once the game gets control the post-spin flow runs, and its end
 * reports the win and undoes both.
 */
#include "AmbelLithSceneController.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::AmblLth_5R {

using Integration::ICasinoManager;

static const Registered<AmbelLithSceneController> registeredAmbelLithSceneController;

void AmbelLithSceneController::Describe(Fields& fields) {
  ReelSceneController::Describe(fields);
  fields(NAMED(deluxeDataForwarder, winsForwarder));
}

void AmbelLithSceneController::OnStarted() {
  ReelSceneController::OnStarted();
  if (deluxeDataForwarder) {
    deluxeDataForwarder->DataReceived.Add(this, &AmbelLithSceneController::DeluxeDataReceived);
  }
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &AmbelLithSceneController::WinsReceived);
}

void AmbelLithSceneController::WinsReceived(const WinList& wins) {
  // Starts from zero, so the sum covers the latest list only and an empty list gives 0.
  lastWin = 0;
  for (const auto& win : wins) lastWin += win->AwardValue;
}

bool AmbelLithSceneController::PerformPlay() {
  // Has to be in place before the base class makes the play, so that the request can carry it.
  GameController::Instance()->RequestManager().AdditionalRequestData["PowerHit"] = powerhitData;
  return ReelSceneController::PerformPlay();
}

void AmbelLithSceneController::OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& savedData,
                                                    const INetworkData& persistentData) {
  ReelSceneController::OnPowerHitGameLoaded(powerhitFeature, savedData, persistentData);
  const auto saved = DataForwarderUtility::Find(savedData, std::string("GameData\\") + KING_STACK_DELUXE_NAME,
                                                Integration::DataType::Int);
  if (!saved && featureData.numSpins >= 1) return TellLastWin();
  // With spins in the feature data a saved -1 still resumes; without them it takes at least 0. So
  // -1 with two spins goes on, while -1 with none returns.
  if (!saved || saved.GetIntData() < (featureData.numSpins >= 1 ? -1 : 0)) return;
  // From here until control is received, wheelFeaturePowerhit also makes DisablePopups and
  // DisableDash answer true.
  wheelFeaturePowerhit = playCurrentlyExecuting = holdsWinBack = true;
  ICasinoManager::Instance()->EnableCasinoHud(false, true);
  ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(lastWin);
}

// The wheel has turned for the last time, and he may have closed the app before it stood.
void AmbelLithSceneController::TellLastWin() {
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  cabinet->SetSpinResult({.SpinWinnings = static_cast<double>(lastWin)});
  cabinet->SlamRollup();
}

void AmbelLithSceneController::OnPowerHitGameReceivedControl(const std::string& powerhitFeature,
                                                             const INetworkData& savedData,
                                                             const INetworkData& persistentData) {
  ReelSceneController::OnPowerHitGameReceivedControl(powerhitFeature, savedData, persistentData);
  if (!wheelFeaturePowerhit) return;
  postSpinFlow->PerformDelayAction({this, &AmbelLithSceneController::PostSpinDelayFinished});
  // Dropped after the flow has been started, so popups and dash are still disabled while it
  // starts.
  wheelFeaturePowerhit = false;
}

void AmbelLithSceneController::PostSpinDelayFinished(IDelayElement& step) {
  // Ordinary spins end here as well. For them the flag is false and the base class does all the
  // work.
  const bool isBack = std::exchange(holdsWinBack, false);
  if (isBack) {
    Integration::CabinetInterface::ICabinetManager::Instance()->SetSpinResult(
        {.SpinWinnings = static_cast<double>(lastWin)});
    ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(0);
    ICasinoManager::Instance()->EnableCasinoHud(true, true);
  }
  ReelSceneController::PostSpinDelayFinished(step);
  // DisablePopups also asks the base class, so it is read after the base class has finished the
  // spin.
  if (isBack) ICasinoManager::Instance()->AllowPopups(!DisablePopups(), false);  // one may celebrate what is counted
}

}  // namespace Games::AmblLth_5R

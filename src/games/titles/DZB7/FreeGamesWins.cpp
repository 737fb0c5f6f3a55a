/*
 * Sends the wins of the free games to the cabinet's dash and to a meter of the base game. While
 * the games run, a spin is held back until its outcome, its wins and the meter value have all come
 * in. Afterwards a step reports the whole sum once, and a component copies the bonus win to the
 * meter when new parameters arrive.
 */
#include "FreeGamesWins.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::DZB7 {

using Integration::CabinetInterface::ICabinetManager;
using namespace Shared::DataForwarderUtility;

static const Registered<DZB7DashDataUpdater> registeredDZB7DashDataUpdater{
    "Games.DZB7.FreeGames.Control.WinCycle.DZB7DashDataUpdater"};
static const Registered<DZB7FGSummaryMeterUpdater> registeredDZB7FGSummaryMeterUpdater{
    "Games.DZB7.FreeGames.Control.WinCycle.DZB7FGSummaryMeterUpdater"};
static const Registered<FreeGamesTransitionController> registeredFreeGamesTransitionController{
    "Games.DZB7.BaseGame.Control.FreeGamesTransitionController"};

// Each spin

void DZB7DashDataUpdater::WinsForwarder_ForwardWins(const Shared::WinList& wins) {
  winDataReceived = true;
  FreeGamesDashDataUpdater::WinsForwarder_ForwardWins(wins);
  TryUpdateData();
}

void DZB7DashDataUpdater::OnWinMeterValue(const Shared::ForwarderData&) {
  if (!CanUpdate()) return;
  currentSpin.TotalWinnings = CustomTotal("CurrentWinMeterValue");
  currentWinMeterValueUpdated = true;
  TryUpdateData();
}

// False means that a part is still missing. The flag of the wins is cleared here, so that the next
// spin can't go out with the wins of this one.
bool DZB7DashDataUpdater::TryUpdateData() {
  if (!winDataReceived || !normalDataUpdated || !currentWinMeterValueUpdated) return false;
  winDataReceived = false;
  ICabinetManager::Instance()->SetSpinResult(currentSpin);
  return FreeGamesDashDataUpdater::TryUpdateData();
}

// All of them

void DZB7FGSummaryMeterUpdater::OnStarted() {
  if (!freeGamesParameters) return;
  freeGamesParameters->DataReceived.Add(this, &DZB7FGSummaryMeterUpdater::ParametersHandler);
  // Parameters that came in before this step subscribed would be missed without this direct call.
  ParametersHandler(freeGamesParameters->CurrentData());
}

void DZB7FGSummaryMeterUpdater::FreeGamesParameters_FreeGamesParametersRecieved(
    const Shared::IFreeGamesParameters& newData) {
  baseGameWin = newData.TotalBaseGameWin;
  freeGamesWin = newData.TotalBonusWin;
}

// A reply is dropped only if both scene names are known and differ; one without a scene counts. If
// the total is missing, the previous SpinWinnings stay.
void DZB7FGSummaryMeterUpdater::ForwardData(const INetworkData& resultData) {
  const std::string scene = TextAt(resultData, "Location\\Scene");
  if (!sceneName.empty() && !scene.empty() && scene != sceneName) return;
  const INetworkData total = Find(resultData, "SpinResult\\Winnings\\Total", DataType::Int);
  if (total) currentSpin.SpinWinnings = static_cast<double>(total.GetLongData());
}

void DZB7FGSummaryMeterUpdater::Perform() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetFadeOutWinOnNewSpin(false);
  cabinet->SetIncrementScore(true);
  currentSpin.FreePlay = true;
  // With 200 from the base game and 1500 from the free games the dash gets 1700, or 1500 if
  // withBaseGameWin is off.
  currentSpin.TotalWinnings = static_cast<double>(freeGamesWin + (withBaseGameWin ? baseGameWin : 0));
  cabinet->SetSpinResult(currentSpin);
  cabinet->AllDataReceived();
  Finish();
}

// Afterwards

void FreeGamesTransitionController::OnStarted() {
  if (!freeGamesParametersForwarder) return;
  // The current data isn't read here, so the meter keeps its value until the next parameters
  // arrive.
  freeGamesParametersForwarder->DataReceived.Add(this, &FreeGamesTransitionController::FreeGamesParametersRecieved);
}

void FreeGamesTransitionController::FreeGamesParametersRecieved(const Shared::IFreeGamesParameters& parameters) {
  if (freeGamesTotalWonMeter) freeGamesTotalWonMeter->SetValue(parameters.TotalBonusWin);
}

}  // namespace Games::DZB7

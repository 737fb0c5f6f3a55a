/*
 * Gathers what a spin has won and hands it to the cabinet. The outcome comes through ForwardData
 * and the total through the win meter data; each sets a flag, and TryUpdateData reports
 * AllDataReceived once both are set. The second updater adds the way back from a feature: wins and
 * locations decide in SetInstanceValues whether wayBack is awaited, and PlayerIsBackHandler then
 * shows base and bonus win as one sum. The third takes its win from a triggered level. They share
 * currentSpin, which is changed first and then sent with SetSpinResult.
 */
#include "LegacyDashDataUpdaters.h"

#include "base/TakeValue.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<LegacyDashDataUpdater> registeredLegacyDashDataUpdater;
static const Registered<LegacyBonusCompleteDashDataUpdater> registeredLegacyBonusCompleteDashDataUpdater;
static const Registered<ProgressiveDashDataUpdater> registeredProgressiveDashDataUpdater;

static constexpr const char* winMeterValue = "CurrentWinMeterValue";

void LegacyDashDataUpdater::OnCreated() {
  const GenericDataOrganizer* total = CustomData(winMeterValue);
  if (!total || !total->customData) return;
  total->customData->onDataReceived.Add(this, &LegacyDashDataUpdater::WinMeterValueHandler);
}

void LegacyDashDataUpdater::ForwardData(const INetworkData& resultData) {
  // Taken before the checks, so the bet stop is remembered even when CanUpdate turns the reply
  // down.
  Integration::TakeValue(resultData["BetInformation"]["BetStopIndex"], previousBetStop);
  if (!CanUpdate() || !resultData) return;
  if (resultData["SpinResult"]) TakeSpinWinnings(resultData);
  // No total will come here, so it counts as zero and as received. Otherwise the second flag would
  // stay false and AllDataReceived would not be called.
  if (!CustomData(winMeterValue)) {
    currentSpin.TotalWinnings = 0;
    currentWinMeterValueUpdated = true;
  }
  SetInstanceValues(false);
  normalDataUpdated = true;
  TryUpdateData();
}

double LegacyDashDataUpdater::WonInAll() const { return CustomTotal(winMeterValue); }

void LegacyDashDataUpdater::OnWinMeterValue(const ForwarderData&) {
  if (!CanUpdate()) return;
  // The total goes to the cabinet before the flag is set, because TryUpdateData may report
  // AllDataReceived at once.
  currentSpin.TotalWinnings = WonInAll();
  ICabinetManager::Instance()->SetSpinResult(currentSpin);
  currentWinMeterValueUpdated = true;
  TryUpdateData();
}

bool LegacyDashDataUpdater::TryUpdateData() {
  if (!normalDataUpdated || !currentWinMeterValueUpdated) return false;
  // Cleared before the report, so the next spin needs both halves again and one late half cannot
  // report alone.
  normalDataUpdated = currentWinMeterValueUpdated = false;
  ICabinetManager::Instance()->AllDataReceived();
  return true;
}

// Back from a feature

void LegacyBonusCompleteDashDataUpdater::Describe(Fields& fields) {
  LegacyDashDataUpdater::Describe(fields);
  fields(NAMED(winCycleController, winsForwarder, gameRulesController, featureNameDataForwarder, bonusWinNames));
}

void LegacyBonusCompleteDashDataUpdater::OnCreated() {
  LegacyDashDataUpdater::OnCreated();
  // Created here and later used without a null check, so this has to run before the first
  // ForwardData or SetInstanceValues.
  wayBack = &Owner().Add<FeatureReturn>();
  wayBack->PlayerIsBack.Add(this, &LegacyBonusCompleteDashDataUpdater::PlayerIsBackHandler);
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &LegacyBonusCompleteDashDataUpdater::ForwardWinsHandler);
  if (!gameRulesController) return;
  gameRulesController->Opened.Add(this, &LegacyBonusCompleteDashDataUpdater::GameRulesOpenedHandler);
}

void LegacyBonusCompleteDashDataUpdater::OnStarted() {
  const auto game = GameController::Instance();
  if (!game) return;
  game->StartingTransition.Add(this, &LegacyBonusCompleteDashDataUpdater::StartingTransitionHandler);
  game->FinishedTransition.Add(this, &LegacyBonusCompleteDashDataUpdater::FinishedTransitionHandler);
}

// Shown again on the way back, it may present the feature's win. Otherwise, and in a game that has just been opened, it
// only tells the dash how things stand.
void LegacyBonusCompleteDashDataUpdater::OnEnabled() {
  if (!GameLoadUtility::GameLoaded()) {
    GameLoadUtility::RunAfterGameLoaded({this, &LegacyBonusCompleteDashDataUpdater::SetInstanceValuesAfterPowerUp});
    return;
  }
  // The flag holds for this one call. Enabled outside a transition, the values are still sent but
  // wayBack is cancelled; within a transition it is awaited.
  preventBonusCompleteFlow = !transitionInProgress;
  SetInstanceValues(true);
  preventBonusCompleteFlow = false;
}

void LegacyBonusCompleteDashDataUpdater::SetInstanceValuesAfterPowerUp() {
  preventBonusCompleteFlow = true;
  SetInstanceValues(true);
  preventBonusCompleteFlow = false;
}

bool LegacyBonusCompleteDashDataUpdater::TranisitionToBaseGameComplete() const {
  const std::string next = featureNameDataForwarder ? featureNameDataForwarder->NextLocation() : "";
  return next == "BaseGame" || next == "Base";
}

const IWinData* LegacyBonusCompleteDashDataUpdater::BonusWin() const {
  // The first win whose name is in bonusWinNames counts, by the order of the wins and not of the
  // names. The result points to an element held by currentWins, so do not keep it once that list
  // is replaced.
  const auto found = std::find_if(currentWins.begin(), currentWins.end(), [this](const auto& win) {
    return std::count(bonusWinNames.begin(), bonusWinNames.end(), win->WinName) > 0;
  });
  return found == currentWins.end() ? nullptr : &**found;
}

void LegacyBonusCompleteDashDataUpdater::ForwardWinsHandler(const WinList& wins) {
  currentWins = wins;
  // Cleared before the early returns, so a trigger from earlier wins cannot outlive them.
  bonusTriggered = false;
  if (!featureNameDataForwarder) return;
  const std::string here = featureNameDataForwarder->CurrentLocation(), next = featureNameDataForwarder->NextLocation();
  // A trigger needs a listed win and a move to another place. From "BaseGame" to "Bonus" it
  // counts; with both names equal it does not.
  if (here.empty() || next.empty() || here == next || !BonusWin()) return;
  bonusTriggered = true;
  OnBonusInitiation();
}

// The win is counted later, together with that of the feature.
void LegacyBonusCompleteDashDataUpdater::OnBonusInitiation() {
  ICabinetManager::Instance()->SetRollupEnabled(false);
  ICasinoManager::Instance()->AllowPopups(false, false);
}

void LegacyBonusCompleteDashDataUpdater::OnGameRulesOpened() {
  // Without wins BonusWin finds nothing, so a later SetInstanceValues cannot present the old bonus
  // again.
  currentWins = {};
  baseGameWin = currentBonusTotalWin = 0;
  bonusTriggered = false;
}

void LegacyBonusCompleteDashDataUpdater::ForwardData(const INetworkData& resultData) {
  LegacyDashDataUpdater::ForwardData(resultData);
  // The call above runs the overridden SetInstanceValues, which may have begun to await the
  // return. A new reply calls that off, so this has to come second.
  wayBack->Cancel();
}

void LegacyBonusCompleteDashDataUpdater::SetInstanceValues(bool freePlayOnly) {
  LegacyDashDataUpdater::SetInstanceValues(freePlayOnly);
  const IWinData* bonus = BonusWin();
  if (!CanUpdate() || !TranisitionToBaseGameComplete() || !bonus) return;
  // Kept apart because PlayerIsBackHandler overwrites SpinWinnings with the sum. It also empties
  // currentWins, so a later call returns above and does not add the bonus to that sum again.
  baseGameWin = currentSpin.SpinWinnings;
  SaveBonusTotalWin(bonus->WinName);
  currentSpin.FreePlay = false;
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetSpinResult(currentSpin);
  cabinet->SetIncrementScore(incrementWinMeter);
  cabinet->SetFadeOutWinOnNewSpin(fadeOutWinOnNewSpin);
  if (preventBonusCompleteFlow) {
    wayBack->Cancel();
  } else {
    wayBack->Await();
  }
}

void LegacyBonusCompleteDashDataUpdater::PlayerIsBackHandler() {
  currentWins = {};  // the next reply may come here before its wins do
  if (winCycleController) winCycleController->StartWinCycle();
  currentSpin.FreePlay = false;
  // A base win of 50 and a bonus total of 200 put 250 into both fields.
  currentSpin.TotalWinnings = currentSpin.SpinWinnings = currentBonusTotalWin + baseGameWin;
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetSpinResult(currentSpin);
  cabinet->SetIncrementScore(false);
  ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(0);
  // Runs last, so the steps that follow start when the cabinet already has the sum.
  wayBack->PerformDelayAction({});
}

// With a jackpot

void ProgressiveDashDataUpdater::Describe(Fields& fields) {
  LegacyBonusCompleteDashDataUpdater::Describe(fields);
  fields(NAMED(dataForwarder));
}

void ProgressiveDashDataUpdater::OnCreated() {
  LegacyBonusCompleteDashDataUpdater::OnCreated();
  // The inherited handler is used for this source too, so data from either one ends in
  // OnWinMeterValue below.
  if (dataForwarder) dataForwarder->onDataReceived.Add(this, &ProgressiveDashDataUpdater::WinMeterValueHandler);
}

void ProgressiveDashDataUpdater::OnWinMeterValue(const ForwarderData& data) {
  if (!CanUpdate()) return;
  const std::string levels[] = {"P1", "P2", "P3"};
  // The first level that is triggered counts: with P2 and P3 both true, only "Amount_P2" is read.
  // A missing trigger is taken as false, and a missing amount leaves SpinWinnings as it was.
  const auto triggered = std::find_if(std::begin(levels), std::end(levels), [&](const std::string& level) {
    return data.FetchData<bool>("Trigger_" + level).value_or(false);
  });
  if (triggered != std::end(levels)) {
    const auto amount = data.FetchData<std::int64_t>("Amount_" + *triggered);
    if (amount) currentSpin.SpinWinnings = static_cast<double>(*amount);
  } else if (bonusTriggered) {
    ICabinetManager::Instance()->SetRollupEnabled(false);
  }
  if (CustomData(winMeterValue)) currentSpin.TotalWinnings = CustomTotal(winMeterValue);
  // This data completes the pair by itself, without waiting for ForwardData.
  normalDataUpdated = currentWinMeterValueUpdated = true;
  ICabinetManager::Instance()->SetSpinResult(currentSpin);
  TryUpdateData();
}

}  // namespace Games::Shared

/*
 * Lets free games be interrupted by another feature and resumed. The controller cleans up when it
 * gives control away for a transition, and sets up again when it gets control back with some games
 * already used. FreeGamesUsed tells a first entry from a return, so it must be cleared when the
 * feature ends. The forwarder adds two win totals to what its base class reads.
 */
#include "ZenKoraFreeGames.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::ZnKra_5R {

static const Registered<ZenKoraFreeGamesGameplayController> registeredZenKoraFreeGamesGameplayController;
static const Registered<ZenKoraFreeGamesParametersForwarder> registeredZenKoraFreeGamesParametersForwarder;

// Whoever comes back from the wheel goes on as soon as he has control.
void ZenKoraFreeGamesGameplayController::TransitionToFeature() {
  if (freeGamesData.FreeGamesUsed == 0) FreeGamesGameplayController::TransitionToFeature();
}

// Nobody hands control over to a feature that the game opens with.
void ZenKoraFreeGamesGameplayController::RunOnPowerHit(const INetworkData& powerhitData) {
  FreeGamesGameplayController::TakeControl({});
  FreeGamesGameplayController::RunOnPowerHit(powerhitData);
}

void ZenKoraFreeGamesGameplayController::TakeControl(const std::vector<GameControlReason>& reasons) {
  FreeGamesGameplayController::TakeControl(reasons);
  // Both are needed: a transition with no game used yet is the first entry, which
  // TransitionToFeature() handles.
  const bool comesBack = std::ranges::count(reasons, GameControlReason::Transition) && freeGamesData.FreeGamesUsed > 0;
  if (!comesBack) return;
  // ReleaseControl() has cleaned the feature up when the player left.
  SetupFeature();
  // The interrupted game may have been the last one. With 10 of at most 10 used the summary
  // follows, with 4 used and 6 remaining the next spin.
  const bool isOver = freeGamesData.FreeGamesRemaining < 1 || freeGamesData.FreeGamesUsed == freeGamesData.MaxFreeGames;
  isOver ? StartSummaryFlow() : StartPrespinFlow();
}

void ZenKoraFreeGamesGameplayController::ReleaseControl(GameControlReason reason) {
  FreeGamesGameplayController::ReleaseControl(reason);
  if (reason == GameControlReason::Transition) CleanupFeature();
}

void ZenKoraFreeGamesGameplayController::OnFreeGamesDataReceived(const IFreeGamesParameters& parameters) {
  FreeGamesGameplayController::OnFreeGamesDataReceived(parameters);
  if (HasControl() && reelController->IsSpinning()) AllowSlam(true);
}

// The spin may have led to the wheel.
void ZenKoraFreeGamesGameplayController::OnPostSpinFlowComplete(IDelayElement& step) {
  // Without control the base class must not go on here, as TakeControl() picks the flow up on the
  // return.
  if (HasControl()) FreeGamesGameplayController::OnPostSpinFlowComplete(step);
}

void ZenKoraFreeGamesGameplayController::FeatureComplete() {
  // Counts left over from this round would make the next first entry look like a return.
  freeGamesData = {};
  FreeGamesGameplayController::FeatureComplete();
}

// The numbers

bool ZenKoraFreeGamesParametersForwarder::ExtractFreeGamesData(const INetworkData& freeGamesParameters) {
  // When the base class finds no data, the line win keeps its last value.
  if (!FreeGamesParametersForwarder::ExtractFreeGamesData(freeGamesParameters)) return false;
  lineWinAmount = DataForwarderUtility::LongAt(freeGamesParameters, "TotalFreeGamesWin");
  currentData.TotalBonusWin = DataForwarderUtility::LongAt(freeGamesParameters, "TotalBonusWin");
  return true;
}

void ZenKoraFreeGamesParametersForwarder::Cleanup() {
  lineWinAmount = 0;
  FreeGamesParametersForwarder::Cleanup();
}

}  // namespace Games::ZnKra_5R

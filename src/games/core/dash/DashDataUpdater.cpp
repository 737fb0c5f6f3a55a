#include "DashDataUpdater.h"

#include "base/TakeValue.h"
#include "games/core/flow/requests/GameLoadUtility.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<DashDataUpdater> registeredDashDataUpdater;

void DashDataUpdater::Describe(Fields& fields) {
  fields(NAMED(fadeOutWinOnNewSpin, incrementWinMeter, freePlay, updateDataIfGameLoaded));
}

void DashDataUpdater::OnEnabled() { GameLoadUtility::RunAfterGameLoaded({this, &DashDataUpdater::GeneralSetup}); }

void DashDataUpdater::SetInstanceValues(bool freePlayOnly) {
  if (!Running() || !GameLoadUtility::GameLoaded()) return;
  const auto cabinet = ICabinetManager::Instance();
  currentSpin.FreePlay = freePlay;
  cabinet->SetFadeOutWinOnNewSpin(fadeOutWinOnNewSpin);
  cabinet->SetIncrementScore(incrementWinMeter);
  if (freePlayOnly) {
    cabinet->SetFreePlay(freePlay);
  } else {
    cabinet->SetSpinResult(currentSpin);
  }
  cabinet->SetTransitioning(false);
}

double DashDataUpdater::GetSpinWinnings(const INetworkData& resultData) const {
  return Integration::ValueOr(resultData["SpinResult"]["Winnings"]["Total"], 0.0);
}

void DashDataUpdater::ForwardData(const INetworkData& resultData) {
  if (updateDataIfGameLoaded && !GameLoadUtility::GameLoaded()) return;
  if (!resultData["SpinResult"]) return;
  currentSpin.SpinWinnings = GetSpinWinnings(resultData);
  // Over a feature the server's total counts; a single spin is its own.
  currentSpin.TotalWinnings = Integration::ValueOr(resultData["FeatureTotal"], currentSpin.SpinWinnings);
}

void DashDataUpdater::AllDataForwarded(const std::string& command) {
  const bool isSpin = command != "machine/info" && command != "machine/presentationComplete";
  if (!isSpin || !Running() || !GameLoadUtility::GameLoaded()) return;
  SetInstanceValues(false);
  ICabinetManager::Instance()->AllDataReceived();
}

}  // namespace Games::Shared

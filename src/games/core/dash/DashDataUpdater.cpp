#include "DashDataUpdater.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/generic/NumberOf.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/WonSoFar.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;
using Integration::CabinetInterface::WonSoFar;

static const Registered<DashDataUpdater> registeredDashDataUpdater;
static const Registered<PowerhitBetIndexUpdater> registeredPowerhitBetIndexUpdater;

void DashDataUpdater::Describe(Fields& fields) {
  fields("_customDataList", customDataList);
  fields(NAMED(fadeOutWinOnNewSpin, incrementWinMeter, freePlay, updateDataIfGameLoaded, settledWinPaths));
  fields("spinWinExtractorObject", spinWinExtractor);
}

void DashDataUpdater::OnEnabled() { GameLoadUtility::RunAfterGameLoaded({this, &DashDataUpdater::GeneralSetup}); }

bool DashDataUpdater::CanUpdate() const { return Running() && GameLoadUtility::GameLoaded(); }

void DashDataUpdater::SetInstanceValues(bool freePlayOnly) {
  if (!CanUpdate()) return;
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

double DashDataUpdater::GenericDataOrganizer::GetDoubleTotal() const {
  double total = 0;
  for (const std::string& item : itemValueNames) {
    if (customData) total += NumberOf(customData->LastData()[item]).value_or(0);
  }
  return total;
}

const DashDataUpdater::GenericDataOrganizer* DashDataUpdater::CustomData(const std::string& name) const {
  const auto found = std::find_if(customDataList.begin(), customDataList.end(),
                                  [&](const GenericDataOrganizer& each) { return each.name == name; });
  return found == customDataList.end() ? nullptr : &*found;
}

double DashDataUpdater::CustomTotal(const std::string& name) const {
  const GenericDataOrganizer* data = CustomData(name);
  return data ? data->GetDoubleTotal() : 0;
}

double DashDataUpdater::GetSpinWinnings(const INetworkData& resultData) const {
  if (spinWinExtractor) return NumberOf(spinWinExtractor->ExtractData(resultData, nullptr)).value_or(0);
  return Integration::ValueOr(resultData["SpinResult"]["Winnings"]["Total"], 0.0);
}

// What the total of a spin has besides the wins on its reels.
static std::int64_t WonOffTheReels(const INetworkData& resultData) {
  const INetworkData winnings =
      DataForwarderUtility::Find(resultData, "SpinResult\\Winnings", Integration::DataType::Object);
  return std::max(DataForwarderUtility::LongAt(winnings, "Total") - WonSoFar::OnTheReels(winnings), std::int64_t{0});
}

// Not every server that tells what is in a bonus adds it up.
static std::int64_t SumOf(const std::vector<std::string>& paths, const INetworkData& resultData) {
  std::int64_t coins = 0;
  for (const std::string& path : paths) {
    const INetworkData bonus =
        DataForwarderUtility::Find(resultData, path.substr(0, path.rfind('\\')), Integration::DataType::Object);
    if (bonus) coins += DataForwarderUtility::LongAt(resultData, path, WonOffTheReels(resultData));
  }
  return coins;
}

// As long as the last spin leads into a bonus, the player has yet to see what it has won there. One that leads home was
// the bonus itself. The game knows best where it leads: a server may name places that only other versions have.
static bool LeadsIntoABonus() {
  const auto locations = GameLocationManager::Instance();
  const auto place = locations ? locations->Data() : std::nullopt;
  return place && place->NextLocation != "Base" && place->NextLocation != place->PreviousLocation;
}

void DashDataUpdater::ForwardData(const INetworkData& resultData) {
  Integration::TakeValue(resultData["BetInformation"]["BetStopIndex"], previousBetStop);
  if (!GameLoadUtility::GameLoaded()) {
    wonBefore = static_cast<double>(WonSoFar(resultData).before);
    lastPlace = DataForwarderUtility::TextAt(resultData, "Location\\Game");
    lastWin = GetSpinWinnings(resultData);
  }
  if (!settledWinPaths.empty() && !GameLoadUtility::GameLoaded() && LeadsIntoABonus()) {
    Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(SumOf(settledWinPaths, resultData));
  }
  if (updateDataIfGameLoaded && !GameLoadUtility::GameLoaded()) return;
  if (!Running() || !resultData["SpinResult"]) return;
  TakeSpinWinnings(resultData);
}

void DashDataUpdater::TakeSpinWinnings(const INetworkData& resultData) {
  currentSpin.SpinWinnings = GetSpinWinnings(resultData);
  if (!settledWinPaths.empty()) HoldBackSettledWins(resultData);
  DataReceived(static_cast<std::int64_t>(currentSpin.SpinWinnings));
}

void DashDataUpdater::HoldBackSettledWins(const INetworkData& resultData) {
  settledWin = LeadsIntoABonus() ? SumOf(settledWinPaths, resultData) : 0;
  currentSpin.SpinWinnings -= static_cast<double>(settledWin);
  Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(settledWin);
}

void DashDataUpdater::AllDataForwarded(const std::string& command) {
  const bool isSpin = command != ServerCommands::GetMachineInfo && command != ServerCommands::PresentationComplete;
  if (!isSpin || !CanUpdate()) return;
  currentSpin.TotalWinnings = CustomTotal("CurrentWinMeterValue");
  // A server may tell what a bonus pays, but no total.
  if (incrementWinMeter) currentSpin.TotalWinnings = std::max(currentSpin.TotalWinnings, currentSpin.SpinWinnings);
  SetInstanceValues(false);
  ICabinetManager::Instance()->AllDataReceived();
}

// A server may have paid a bonus whole, and tell no total. No further reply says then what it has won.
void DashDataUpdater::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&, const INetworkData&) {
  const double told = CustomTotal("CurrentWinMeterValue");
  const double paid = incrementWinMeter ? PaidIn(featureName) : 0;
  currentSpin.TotalWinnings = currentSpin.SpinWinnings = told > 0 ? told : wonBefore + paid;
  SetInstanceValues(false);
  if (CanUpdate() && freePlay && previousBetStop >= 0) {
    ICabinetManager::Instance()->SetBetIndex(previousBetStop, false, true);
  }
}

// The bet of an unfinished feature

std::vector<DataForwardingSetting> PowerhitBetIndexUpdater::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data\\lastSpin\\BetInformation\\BetStopIndex"}};
}

void PowerhitBetIndexUpdater::ForwardData(const INetworkData& data) {
  if (data.DataType() == Integration::DataType::Int) powerhitBetIndex = data.GetIntData();
}

void PowerhitBetIndexUpdater::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  if (powerhitBetIndex >= 0) ICabinetManager::Instance()->SetBetIndex(powerhitBetIndex, false, true);
}

}  // namespace Games::Shared

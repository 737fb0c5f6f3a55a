#include "FreeGamesMeters.h"

#include "base/commands/play/Machines.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared::FreeGames {

static const Registered<MetersController> registeredMetersController;

void MetersController::Describe(Fields& fields) {
  fields(NAMED(freeGamesParametersForwarder, currentGameMeter, remainingGamesMeter, totalGamesMeter, baseGameWinMeter,
               freeGamesWinMeter, totalWinMeter));
}

void MetersController::OnCreated() {
  if (!freeGamesParametersForwarder) return;
  freeGamesParameters = freeGamesParametersForwarder->CurrentData();  // the reply may have been there before the meters
  freeGamesParametersForwarder->DataReceived.Add(this, &MetersController::FreeGamesParametersRecieved);
}

void MetersController::FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
  freeGamesParameters = parameters;
  DisplayMeters(false);
}

void MetersController::Perform() {
  PrepareNextPlay();
  Finish();
}

// Games that were won again roll in.
void MetersController::DisplayMeters(bool displayNextSpin) {
  const IFreeGamesParameters& games = freeGamesParameters;
  const int next = displayNextSpin ? 1 : 0;
  if (currentGameMeter) currentGameMeter->SetValue(games.FreeGamesUsed + next);
  if (remainingGamesMeter) remainingGamesMeter->SetValue(games.FreeGamesAwarded - next - games.FreeGamesUsed);
  if (totalGamesMeter) {
    totalGamesMeter->SetValue(games.FreeGamesAwarded - (displayNextSpin ? 0 : games.AdditionalFreeGamesAwarded));
    totalGamesMeter->ChangeValue(games.FreeGamesAwarded);
  }
  if (baseGameWinMeter) baseGameWinMeter->SetValue(games.TotalBaseGameWin);
  if (freeGamesWinMeter) freeGamesWinMeter->ChangeValue(games.TotalBonusWin);
  if (totalWinMeter) totalWinMeter->ChangeValue(games.TotalBaseGameWin + games.TotalBonusWin);
}

}  // namespace Games::Shared::FreeGames

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<DelayedInitializeFreeGamesWinMeterValue> registeredDelayedInitializeFreeGamesWinMeterValue;
static const Registered<DelayedBonusValueRollup> registeredDelayedBonusValueRollup;

// The win on the dash

std::vector<DataForwardingSetting> DelayedInitializeFreeGamesWinMeterValue::ForwarderSettings() const {
  const std::string spin = "data\\spinResult\\SpinResult\\FreeGamesParameters";
  return {{ServerCommands::GetMachineInfo, "data\\lastSpin\\SpinResult\\FreeGamesParameters"},
          {ServerCommands::GetMachineInfo, "data\\lastSpin\\FreeGamesParameters"},
          {ServerCommands::GetSpinResult, spin},
          {ServerCommands::GetCheatSpinResult, spin}};
}

void DelayedInitializeFreeGamesWinMeterValue::ForwardData(const INetworkData& freeGamesParameters) {
  fgWinAmount = DataForwarderUtility::LongAt(freeGamesParameters, "TotalFreeGamesWin");
}

void DelayedInitializeFreeGamesWinMeterValue::Rest() {
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetSpinResult({.TotalWinnings = double(fgWinAmount), .SpinWinnings = double(fgWinAmount), .FreePlay = true});
  cabinet->PlayWinRollupAnimation();
  cabinet->SlamRollup();
}

// The count

void DelayedBonusValueRollup::Describe(Fields& fields) {
  fields(NAMED(valuesToRollup, valueType, freeGamesParametersForwarder, incrementAudio, timeBetweenRollups,
               valueToBeginRollupAt));
}

void DelayedBonusValueRollup::OnCreated() {
  if (!freeGamesParametersForwarder) return;
  ParametersReceived(freeGamesParametersForwarder->CurrentData());
  freeGamesParametersForwarder->DataReceived.Add(this, &DelayedBonusValueRollup::ParametersReceived);
}

void DelayedBonusValueRollup::ParametersReceived(const IFreeGamesParameters& parameters) {
  finalRollupValue = valueType == BonusValueType::InitialAward     ? parameters.FreeGamesAwarded
                     : valueType == BonusValueType::RetriggerAward ? parameters.AdditionalFreeGamesAwarded
                                                                   : 0;
}

void DelayedBonusValueRollup::Perform() {
  if (finalRollupValue < 1) return Finish();
  StopRoutines();
  StartRoutine(Count());
}

Routine DelayedBonusValueRollup::Count() {
  for (std::int64_t value = valueToBeginRollupAt; value < finalRollupValue; ++value) {
    Write(value);
    if (incrementAudio) {
      incrementAudio->Stop(true);
      incrementAudio->Play();
    }
    co_await Seconds(timeBetweenRollups);
  }
  Finish();
}

void DelayedBonusValueRollup::Rest() {
  StopRoutines();
  Write(finalRollupValue);
}

void DelayedBonusValueRollup::Write(std::int64_t value) const { WriteInto(valuesToRollup, FormatNumber(value)); }

}  // namespace Games::Shared

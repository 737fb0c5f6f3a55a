#include "FreeGamesDash.h"

namespace Games::Shared {

static const Registered<FreeGamesEnableAutoPlay> registeredFreeGamesEnableAutoPlay;
static const Registered<FreeGamesDashDataUpdater> registeredFreeGamesDashDataUpdater;
static const Registered<FreeGames::MessageController> registeredFreeGamesMessageController;

void FreeGamesEnableAutoPlay::Describe(Fields& fields) {
  DelayedEnableAutoPlay::Describe(fields);
  fields(NAMED(freeGamesDataForwarder));
}

void FreeGamesEnableAutoPlay::OnStarted() {
  if (!freeGamesDataForwarder) return;
  freeGamesData = freeGamesDataForwarder->CurrentData();
  freeGamesDataForwarder->DataReceived.Add(this, &FreeGamesEnableAutoPlay::OnFreeGamesDataReceived);
}

void FreeGamesEnableAutoPlay::Perform() {
  const bool wanted = enableAutoPlay;
  enableAutoPlay = wanted && AnyFreeGamesRemaining();
  DelayedEnableAutoPlay::Perform();
  enableAutoPlay = wanted;
}

void FreeGamesDashDataUpdater::Describe(Fields& fields) {
  LegacyDashDataUpdater::Describe(fields);
  fields(NAMED(winsForwarder, retriggerWinNames));
}

void FreeGamesDashDataUpdater::OnCreated() {
  LegacyDashDataUpdater::OnCreated();
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &FreeGamesDashDataUpdater::WinsForwarder_ForwardWins);
}

void FreeGamesDashDataUpdater::WinsForwarder_ForwardWins(const WinList& wins) {
  const bool hasMore = std::any_of(wins.begin(), wins.end(), [this](const Counted<IWinData>& win) {
    return std::find(retriggerWinNames.begin(), retriggerWinNames.end(), win->WinName) != retriggerWinNames.end();
  });
  if (!hasMore) return;
  auto& cabinet = *Integration::CabinetInterface::ICabinetManager::Instance();
  cabinet.SetGameControlledAutoPlay(false, true);
  cabinet.SetRollupEnabled(false);
}

namespace FreeGames {

void MessageController::Describe(Fields& fields) {
  Shared::MessageController::Describe(fields);
  fields(NAMED(freeGamesParametersForwarder, spinIsSequentialIndex, spinIsCyclicalIndex));
}

void MessageController::OnCreated() {
  Shared::MessageController::OnCreated();
  if (!freeGamesParametersForwarder) return;
  freeGamesParametersForwarder->DataReceived.Add(this, &MessageController::FreeGamesParametersRecieved);
}

void MessageController::ApplySpinNumber(std::int64_t spinNumber) {
  const auto sequence = static_cast<std::int64_t>(sequentialMessages.size());
  const auto cycle = static_cast<std::int64_t>(cyclicalMessages.size());
  if (spinIsSequentialIndex) SetSequentialMessageIndex(std::min(spinNumber, sequence));
  if (spinIsCyclicalIndex && cycle > 0) SetCyclicalMessageIndex(spinNumber % cycle);
}

}  // namespace FreeGames

}  // namespace Games::Shared

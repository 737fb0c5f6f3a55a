#include "JackpotAvailability.h"

#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<JackpotAvailability> registeredJackpotAvailability;

void JackpotAvailability::Describe(Fields& fields) {
  fields(NAMED(gameNameProgressive, progressiveName, triggerType, betLevel, betStop));
}

void JackpotAvailability::OnCreated() {
  GameLoadUtility::RunAfterGameLoaded({this, &JackpotAvailability::ListenToFirstBet});
}

void JackpotAvailability::ListenToFirstBet() {
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &JackpotAvailability::FirstBetChangeHandler);
}

// Those who listen hear of the first bet in any case, so that they know how things stand.
void JackpotAvailability::FirstBetChangeHandler(int, bool) {
  ICabinetManager::Instance()->BetIndexChangedEvent.Remove(this, &JackpotAvailability::FirstBetChangeHandler);
  passes = !available;
  Announce();
}

void JackpotAvailability::Announce() {
  SetPasses(available);
  AvailabilityUpdatedEvent(available);
}

void JackpotAvailability::OnEnabled() {
  const auto games = Integration::IGameLayer::Instance();
  std::string game = gameNameProgressive;
  if (game.empty()) game = games->GameName();
  if (game.empty()) game = games->LastLoadedGameName();
  const auto manager = IProgressiveManager::Instance();
  progressiveIdentifier = manager->GetProgressiveIdentifier(game, progressiveName, triggerType, betLevel, betStop);
  manager->RegisterProgressiveAvailabilityListener(progressiveIdentifier, this);
}

void JackpotAvailability::OnDisabled() {
  const auto manager = IProgressiveManager::Instance();
  if (manager) manager->UnregisterProgressiveAvailabilityListener(progressiveIdentifier, this);
}

void JackpotAvailability::SetAvailability(bool isAvailable) {
  if (std::exchange(available, isAvailable) != isAvailable) Announce();
}

}  // namespace Games::Shared

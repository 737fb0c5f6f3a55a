/*
 * Finds out whether a jackpot can be won and passes that on to conditions, signs and pages of the
 * rules. Everything goes through an identifier that IdentifierAt makes from game, jackpot and bet.
 * The condition listens while it is enabled, the sign from its creation to its end, and the page
 * looks at the value just once.
 */
#include "JackpotAvailability.h"

#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<JackpotAvailability> registeredJackpotAvailability;
static const Registered<JackpotSign> registeredJackpotSign;
static const Registered<JackpotPage> registeredJackpotPage;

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
  // Set to the opposite, so that SetPasses finds a change even if the availability is still what
  // it was at the start.
  passes = !available;
  Announce();
}

void JackpotAvailability::Announce() {
  SetPasses(available);
  AvailabilityUpdatedEvent(available);
}

int JackpotAvailability::IdentifierAt(BetLevelType bet) const {
  const auto games = Integration::IGameLayer::Instance();
  std::string game = gameNameProgressive;
  // The field comes first, then the current game, then the one loaded last.
  if (game.empty()) game = games->GameName();
  if (game.empty()) game = games->LastLoadedGameName();
  return IProgressiveManager::Instance()->GetProgressiveIdentifier(game, progressiveName, triggerType, bet, betStop);
}

void JackpotAvailability::OnEnabled() {
  // Kept, so that OnDisabled leaves under the same identifier even if the game's name has changed
  // since.
  progressiveIdentifier = IdentifierAt(betLevel);
  IProgressiveManager::Instance()->RegisterProgressiveAvailabilityListener(progressiveIdentifier, this);
}

void JackpotAvailability::OnDisabled() {
  const auto manager = IProgressiveManager::Instance();
  if (manager) manager->UnregisterProgressiveAvailabilityListener(progressiveIdentifier, this);
}

void JackpotAvailability::SetAvailability(bool isAvailable) {
  // A value heard again is not announced. As it starts as false, a first false stays silent until
  // the first bet.
  if (std::exchange(available, isAvailable) != isAvailable) Announce();
}

void JackpotSign::OnCreated() {
  // Hidden before registering, since the answer may come during that call and must have the last
  // word.
  sign->SetActive(false);
  atHighestBet = jackpot->IdentifierAt(BetLevelType::MaxBet);
  IProgressiveManager::Instance()->RegisterProgressiveAvailabilityListener(atHighestBet, this);
}

void JackpotSign::OnDestroyed() {
  const auto manager = IProgressiveManager::Instance();
  if (manager) manager->UnregisterProgressiveAvailabilityListener(atHighestBet, this);
}

void JackpotPage::OnCreated() {
  const int atHighestBet = jackpot->IdentifierAt(BetLevelType::MaxBet);
  // A value of 0 hides the page, and a later change does not bring it back.
  Owner().SetActive(IProgressiveManager::Instance()->GetCurrentProgressiveValue(atHighestBet) > 0);
}

}  // namespace Games::Shared

/*
 * Keeps a meter registered for one jackpot while it is enabled. Enabling turns the game,
 * progressive, trigger and bet fields into an identifier and registers the object under it as
 * meter and availability listener; disabling undoes both with that same identifier and forgets it.
 * The setters therefore alter the fields through Change, which unregisters under the old
 * identifier first and registers under the new one afterwards.
 */
#include "ProgressiveMeterBase.h"

#include "integration/games/IGameLayer.h"

namespace Integration::ProgressiveInterface {

void ProgressiveMeterBase::Describe(Fields& fields) {
  fields(NAMED(gameName, progressiveName, triggerType, betLevel, betStop));
}

void ProgressiveMeterBase::OnEnabled() {
  const auto manager = IProgressiveManager::Instance();
  if (!manager) return;
  if (const auto games = IGameLayer::Instance(); games && gameName.empty()) gameName = games->LastLoadedGameName();
  progressiveIdentifier = manager->GetProgressiveIdentifier(gameName, progressiveName, triggerType, betLevel, betStop);
  manager->RegisterProgressiveMeter(*progressiveIdentifier, this);
  manager->RegisterProgressiveAvailabilityListener(*progressiveIdentifier, this);
}

void ProgressiveMeterBase::OnDisabled() {
  const auto manager = IProgressiveManager::Instance();
  if (!manager || !progressiveIdentifier) return;
  manager->UnregisterProgressiveMeter(*progressiveIdentifier, this);
  manager->UnregisterProgressiveAvailabilityListener(*progressiveIdentifier, this);
  progressiveIdentifier.reset();
}

void ProgressiveMeterBase::SetProgressive(const std::string& game, const std::string& progressive) {
  if (game == gameName && progressive == progressiveName) return;
  Change([&] {
    if (!gameName.empty()) SetMeter(0);  // until somebody knows of the other one
    gameName = game;
    progressiveName = progressive;
  });
}

void ProgressiveMeterBase::SetBetStop(int stop) {
  Change([&] {
    betLevel = BetLevelType::Fixed;
    betStop = stop;
  });
}

void ProgressiveMeterBase::Change(const std::function<void()>& change) {
  const bool isRegistered = progressiveIdentifier.has_value();
  // The qualified calls redo the registration alone: an override such as RollingMeter's OnEnabled
  // is not run. A meter that was not registered stays so.
  if (isRegistered) ProgressiveMeterBase::OnDisabled();
  change();
  if (isRegistered) ProgressiveMeterBase::OnEnabled();
}

}  // namespace Integration::ProgressiveInterface

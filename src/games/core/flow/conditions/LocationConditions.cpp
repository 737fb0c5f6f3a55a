/*
 * Decides from location names whether the player is, was or will be in certain places of the game.
 * Names come in through server replies, location events or data forwarders, and are compared with
 * lists or names set in the scene. GameLocationCondition takes both replies and events and judges
 * them by the same Fits, so the latest of either decides.
 */
#include "LocationConditions.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {

using DataForwarderUtility::TextAt;

static const Registered<GameLocationCondition> registeredGameLocationCondition;
static const Registered<PreviousSceneConditional> registeredPreviousSceneConditional;
static const Registered<BonusTriggeredCondition> registeredBonusTriggeredCondition;

static bool Lists(const std::vector<std::string>& locations, const std::string& location) {
  return std::count(locations.begin(), locations.end(), location) > 0;
}

void GameLocationCondition::Describe(Fields& fields) {
  fields(NAMED(locationChecks, nextLocations, currentLocations, previousLocations));
}

void GameLocationCondition::OnStarted() {
  GameLocationManager::OnGameLocationChanged.Add(this, &GameLocationCondition::OnGameLocationChanged);
}

std::vector<DataForwardingSetting> GameLocationCondition::ForwarderSettings() const {
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings();
  // Machine info is added to the spin replies, so that a location is also known before the first
  // spin. ForwardData reads the same three paths from either.
  settings.insert(settings.begin(), {ServerCommands::GetMachineInfo, "data\\machineInfo"});
  return settings;
}

void GameLocationCondition::ForwardData(const INetworkData& data) {
  SetPasses(Fits({.PreviousLocation = TextAt(data, "PreviousLocation\\Game"),
                  .CurrentLocation = TextAt(data, "Location\\Game"),
                  .NextLocation = TextAt(data, "NextLocation\\Game")}));
}

// An empty list contains no location, so All fails as long as one of the three lists is empty.
// With the checks Next and Current, nextLocations {"Bonus"} and currentLocations {"Base"}, going
// from Base to Bonus passes, but staying in Base fails on Next.
bool GameLocationCondition::Fits(const GameLocationData& location) const {
  const bool next = Lists(nextLocations, location.NextLocation);
  const bool current = Lists(currentLocations, location.CurrentLocation);
  const bool previous = Lists(previousLocations, location.PreviousLocation);
  const auto holds = [&](LocationCheck check) {
    switch (check) {
      case LocationCheck::Any:
        return next || current || previous;
      case LocationCheck::All:
        return next && current && previous;
      case LocationCheck::None:
        return !next && !current && !previous;
      case LocationCheck::Next:
        return next;
      case LocationCheck::Current:
        return current;
      case LocationCheck::Previous:
        return previous;
    }
    return false;
  };
  // Needs its own case: all_of is true for an empty range, so without checks every location would
  // pass.
  if (locationChecks.empty()) return holds(LocationCheck::Any);
  return std::all_of(locationChecks.begin(), locationChecks.end(), holds);
}

void PreviousSceneConditional::OnCreated() {
  if (dataForwarder) dataForwarder->onDataReceived.Add(this, &PreviousSceneConditional::DataReceived);
}

void PreviousSceneConditional::DataReceived(const ForwarderData& data) {
  // Taken before playingScene changes, as Passes compares with that field. A reply without "Scene"
  // keeps the former name, and nothing is told. When the answers differ, !before is the new one.
  const bool before = Passes();
  playingScene = data.FetchData<std::string>("Scene").value_or(playingScene);
  if (Passes() != before) ConditionChangedEvent(!before);
}

void BonusTriggeredCondition::OnStarted() {
  if (dataForwarder) dataForwarder->DataReceived.Add(this, &BonusTriggeredCondition::LocationReceived);
}

void BonusTriggeredCondition::LocationReceived(const GameLocationData& location) {
  // Either name suffices: the next one differs when a spin leads to a bonus, the current one while
  // the game is in it. A list then looks at the next location alone: with {"Pick"}, going from
  // Pick back to Base does not pass.
  const bool inBonus = location.NextLocation != defaultFeature || location.CurrentLocation != defaultFeature;
  SetPasses(inBonus && (nextSceneName.empty() || Lists(nextSceneName, location.NextLocation)));
}

}  // namespace Games::Shared

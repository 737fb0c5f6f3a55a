/*
 * Compares the game and the scene named in the forwarded data with the configured paths, and
 * passes when either one is found. Each call starts again from not passing, so a match doesn't
 * last into data that has none.
 */
#include "GameTriggeredCondition.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::MidvoLarro {

using Integration::INetworkData;

static const Registered<GameTriggeredCondition> registeredGameTriggeredCondition;

// Whoever listens hears of each location anew, also when it is the same again.
void GameTriggeredCondition::ForwardData(const INetworkData& networkData) {
  SetPasses(false);
  if (CheckIfDataExists(networkData, "Game", true) || CheckIfDataExists(networkData, "Scene", false)) SetPasses(true);
}

bool GameTriggeredCondition::CheckIfDataExists(const INetworkData& networkData, const std::string& dataName,
                                               bool isFeature) const {
  // An empty name matches nothing, not even a path whose gameName is empty. The flag keeps the two
  // kinds apart: a scene called like a feature doesn't count as that feature.
  const std::string name = Shared::DataForwarderUtility::TextAt(networkData, dataName);
  return !name.empty() && std::ranges::any_of(gamePathDatas, [&](const PathData& path) {
    return path.isFeature == isFeature && path.gameName == name;
  });
}

}  // namespace Games::MidvoLarro

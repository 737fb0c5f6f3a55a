#pragma once

#include "base/ServerRequest.h"
#include "base/commands/rewards/PeriodicBonus.h"

namespace Integration {

// Collects the coins that come every few hours.
struct HourlyBonusCollectRequest : ServerRequest {
  HourlyBonusCollectRequest()
      : ServerRequest(ServerCommands::HourlyBonusCollect, {StringData("gameId", "HourlyBonusMinigame")}) {}
};

}  // namespace Integration

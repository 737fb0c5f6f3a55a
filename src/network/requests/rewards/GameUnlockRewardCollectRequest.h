#pragma once

#include "base/ServerRequest.h"
#include "base/commands/offers/Adverts.h"

namespace Integration {

// Collects what comes with a newly unlocked game.
struct GameUnlockRewardCollectRequest : ServerRequest {
  explicit GameUnlockRewardCollectRequest(std::string rewardId)
      : ServerRequest(ServerCommands::GameUnlockRewardCollect, {StringData("rewardId", std::move(rewardId))}) {}
};

}  // namespace Integration

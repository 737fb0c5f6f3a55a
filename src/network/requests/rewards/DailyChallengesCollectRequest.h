#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Challenges.h"

namespace Integration {

// Collects the reward for all challenges of the day.
struct DailyChallengesCollectRequest : ServerRequest {
  DailyChallengesCollectRequest() : ServerRequest(ServerCommands::DailyChallengesCollect) {}
};

}  // namespace Integration

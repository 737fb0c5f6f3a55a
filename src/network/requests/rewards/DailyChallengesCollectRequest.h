#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Collects the reward for all challenges of the day.
struct DailyChallengesCollectRequest : ServerRequest {
  DailyChallengesCollectRequest() : ServerRequest(ServerCommands::DailyChallengesCollect) {}
};

}  // namespace Integration

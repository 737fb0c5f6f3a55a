#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Challenges.h"

namespace Integration {

// Collects the reward of one challenge.
struct DailyChallengeCollectRequest : ServerRequest {
  explicit DailyChallengeCollectRequest(std::string taskId)
      : ServerRequest(ServerCommands::DailyChallengeCollect, {StringData("taskId", std::move(taskId))}) {}
};

}  // namespace Integration

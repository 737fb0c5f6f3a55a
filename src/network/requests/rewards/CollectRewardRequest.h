#pragma once

#include "base/ServerRequest.h"
#include "base/commands/rewards/Presents.h"
#include "integration/casino/ProductTypes.h"
#include "integration/casino/RewardTypes.h"

namespace Integration {

// Collects a reward: the one with that id, or that of a kind which is given for that reason.
struct CollectRewardRequest : ServerRequest {
  explicit CollectRewardRequest(std::string rewardId)
      : ServerRequest(ServerCommands::CollectReward, {StringData("rewardId", std::move(rewardId))}) {}
  explicit CollectRewardRequest(Vorq::Casino::RewardedActionType actionType)
      : ServerRequest(ServerCommands::CollectReward, {ActionType(actionType)}) {}
  CollectRewardRequest(Vorq::Casino::RewardedActionType actionType, Vorq::Casino::ProductDeliverableType rewardType,
                       std::optional<std::string> rewardId);

 private:
  static StringData ActionType(Vorq::Casino::RewardedActionType actionType);
};

}  // namespace Integration

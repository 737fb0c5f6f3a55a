#include "CollectRewardRequest.h"

namespace Integration {

using namespace Vorq::Casino;

StringData CollectRewardRequest::ActionType(RewardedActionType actionType) {
  return StringData("actionType", RewardedActionTypes::ConvertRewardedActionTypeToString(actionType));
}

CollectRewardRequest::CollectRewardRequest(RewardedActionType actionType, ProductDeliverableType rewardType,
                                           std::optional<std::string> rewardId)
    : ServerRequest(
          ServerCommands::CollectReward,
          {ActionType(actionType), StringData("rewardId", std::move(rewardId)),
           StringData("rewardType", ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(rewardType))}) {}

}  // namespace Integration

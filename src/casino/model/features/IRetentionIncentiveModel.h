#pragma once

#include "IPromotionModel.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// What a day of the calendar brings.
struct PlayerReward {
  std::string ActionType;
  std::vector<ProductDeliverableData> RewardDeliverables;  // each kind once
};

// A calendar of seven days, each with a greater present than the one before.
class IRetentionIncentiveModel : public virtual IPromotionModel {
 public:
  virtual int ConsecutiveDays() const { return {}; }  // the day that the player has reached, from 1 on
  virtual bool IsNewPlayer() const { return {}; }
  // By the server's clock, in milliseconds.
  virtual std::optional<std::int64_t> NextCollectTime() const { return {}; }
  virtual std::vector<PlayerReward> PlayerRewards() const { return {}; }
  // The last present is collected and seen: the calendar may go.
  virtual void CheckIfPromotionEnded() {}

  Event<> CollectRewardEvent;
};

}  // namespace Vorq::Casino

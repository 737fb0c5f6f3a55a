#pragma once

#include "casino/events/EventData.h"
#include "casino/model/player/PlayerTypes.h"
#include "casino/store/ProductData.h"
#include "integration/casino/RewardTypes.h"

namespace Vorq::Casino {

// The player was given something: bought, won or as a present. Each kind of goods has a celebration of its own.
//
// Those of packs of cards come with the cards, and those for pets with the pets.
class TriggerAwardSequencePresentationEvent : public EventData {
 public:
  TriggerAwardSequencePresentationEvent() = default;
  TriggerAwardSequencePresentationEvent(ProductDeliverableType type, std::int64_t value,
                                        std::optional<float> overridePriority);

  std::string Type() const override;
  float Priority() const override;
  bool ConsolidateEvent(const INetworkData&) override { return false; }
  void ParseData(const INetworkData& data) override;

  RewardedActionType ActionType = RewardedActionType::Generic;
  std::vector<ProductDeliverableData> Deliverables;
  int BingoBallCount = 0, PowerUpBallCount = 0;  // that the player has now
  INetworkData OtherHoldings;                    // the same of all kinds, as the server tells it
  bool ForceConsume = false;                     // packs are opened at once
  std::optional<VipLevel> PreviousVipLevel;

 private:
  void ChooseCelebration();

  float awardSequencePriority = 0;
  std::optional<float> overridePriority;
};

}  // namespace Vorq::Casino

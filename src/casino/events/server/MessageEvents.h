#pragma once

#include <set>

#include "ServerEventData.h"
#include "casino/store/ProductData.h"
#include "integration/casino/RewardTypes.h"

// What the casino has to say to its players.
namespace Vorq::Casino {

// Free words, with presents where there are any. Presents for the pet that come one after the other make one message.
class TriggerUserMessageEvent final : public ServerEventData {
 public:
  TriggerUserMessageEvent();
  bool ConsolidateEvent(const INetworkData& data) override;
  void ParseData(const INetworkData& data) override;

  RewardedActionType ActionType = RewardedActionType::Generic;
  std::string ActionUrl, ButtonText, CustomMessageText;
  bool EligibleForReward = false;
  std::vector<ProductDeliverableData> Rewards;
  std::set<std::string> RewardIds;
  bool PreventClose = false;
};

// Makes a new player familiar with one feature.
class TriggerOnboardingPopupEvent final : public ServerEventData {
 public:
  TriggerOnboardingPopupEvent();
  bool ConsolidateEvent(const INetworkData& data) override { return TextOf(data["type"]) == Feature; }
  void ParseData(const INetworkData& data) override;

  std::string Feature;
};

}  // namespace Vorq::Casino

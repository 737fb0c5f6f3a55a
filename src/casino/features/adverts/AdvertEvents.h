#pragma once

#include "base/commands/offers/Adverts.h"
#include "casino/events/server/ServerEventData.h"
#include "casino/services/proxies/IntegratedAdsUtils.h"

namespace Vorq::Casino {

// What the player gets for an advert that he has watched.
class IntegratedAdRewardEvent final : public ServerEventData {
 public:
  IntegratedAdRewardEvent()
      : ServerEventData(ServerCommands::IntegratedAdReward, EventPriority::IntegratedAdReward, Repeat::Stays) {}
  void ParseData(const INetworkData& data) override;
  // Some rewards are shown where they are given.
  static bool IsWorthAPopup(const INetworkData& data);

  Casino::AdType AdType = Casino::AdType::BingoPlay;
  std::int64_t AdReward = 0;
  std::string GameId, RewardId;
};

}  // namespace Vorq::Casino

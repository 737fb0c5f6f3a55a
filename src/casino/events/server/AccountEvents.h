#pragma once

#include "ServerEventData.h"
#include "casino/model/player/PlayerTypes.h"
#include "casino/services/proxies/IntegratedAdsUtils.h"

// What concerns the player's account, and what others have paid into it.
namespace Vorq::Casino {

// Opens a certain screen of the account. The server names it; the screens know their names.
class TriggerAccountManagementScreenEvent final : public ServerEventData {
 public:
  TriggerAccountManagementScreenEvent();
  TriggerAccountManagementScreenEvent(const std::string& defaultScreen, bool isCancelAllowed);
  void ParseData(const INetworkData& data) override;
  static bool NamesAScreen(const INetworkData& data);

  std::string DefaultScreen, LastFormattedNumber;
  std::vector<LoginType> EnabledLoginTypes;
  bool IsCancelAllowed = false, IsGuestLoginAllowed = false, VerifyNumber = false;
};

// Asks for something that the player's profile lacks.
class TriggerUserProfilePopupEvent final : public ServerEventData {
 public:
  TriggerUserProfilePopupEvent() : ServerEventData(ServerCommands::TriggerUserProfilePopup, 41, Repeat::Stays) {}
  void ParseData(const INetworkData& data) override;
};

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

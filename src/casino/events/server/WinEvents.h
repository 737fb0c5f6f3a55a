#pragma once

#include "ServerEventData.h"
#include "casino/lobby/CarouselItemData.h"
#include "casino/store/ProductData.h"

// Great wins, and what a spin has opened.
namespace Vorq::Casino {

// May offer a product on top of what it tells.
class PowerUpEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override;
  void SuppressPowerUp() { ShowPowerUp = false; }

  Integration::AssetData PowerUpAssetId;
  ProductData PowerUpProductData;
  bool ShowPowerUp = false;

 protected:
  using ServerEventData::ServerEventData;
};

// Friends may be told of a win, and the player gets something for it.
class WinEvent : public PowerUpEvent {
 public:
  bool ShowInLobby() const override { return false; }

  std::string ImageUrl, ShareButtonText;
  std::int64_t Reward = 0;
  bool ShowShare = false;

 protected:
  explicit WinEvent(const char* type) : PowerUpEvent(type, EventPriority::Win) {}
  void ParseShare(const INetworkData& data);
};

class BigWinEvent final : public WinEvent {
 public:
  BigWinEvent() : WinEvent(ServerCommands::BigWin) {}
  void ParseData(const INetworkData& data) override;
};

// Of several that wait only the best one is shown.
class ProgressiveJackpotHitEvent final : public WinEvent {
 public:
  ProgressiveJackpotHitEvent() : WinEvent(ServerCommands::ProgressiveJackpotHit) {}
  void ParseData(const INetworkData& data) override;
  bool ConsolidateEvent(const INetworkData& data) override;

 private:
  void ParseHit(const INetworkData& data);

  int level = -1;  // of the jackpots of a game; the first is the greatest
  bool isHighRoller = false;
};

// Friends have come because of a win that the player shared.
class ShareWinAwardEvent final : public ServerEventData {
 public:
  ShareWinAwardEvent()
      : ServerEventData(ServerCommands::ReferralRewardPopup, EventPriority::ShareWinAwardPopup,
                        Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override;

  int RewardCount = 1;
};

// A game opens. The popup may take the player there.
class SlotUnlockedEvent final : public ServerEventData {
 public:
  SlotUnlockedEvent() : ServerEventData(ServerCommands::GameUnlocked, EventPriority::SlotUnlocked, Repeat::Stays) {}
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override;

  std::string MachineId, MachineType;
};

class RoomUnlockedEvent final : public ServerEventData {
 public:
  RoomUnlockedEvent() : ServerEventData(ServerCommands::RoomUnlocked, EventPriority::RoomUnlocked) {}
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override;

  CarouselRoomType RoomType = CarouselRoomType::Lobby;
};

}  // namespace Vorq::Casino

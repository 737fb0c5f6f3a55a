#pragma once

#include "ServerEventData.h"
#include "WinEvents.h"
#include "casino/model/features/ITournamentModel.h"
#include "casino/model/player/PlayerTypes.h"

// Moments of the casino's features: something opens, is complete, or is over.
namespace Vorq::Casino {

// An offer at the end of a bonus game. Its view is that of the offer.
class TriggerBonusGamePowerUpEvent final : public PowerUpEvent {
 public:
  TriggerBonusGamePowerUpEvent()
      : PowerUpEvent(ServerCommands::TriggerBonusGamePowerUp, EventPriority::TriggerBonusGamePowerUp,
                     Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override;
};

// Power-ups for the pet, which the player may hand out.
class TriggerPetPowerUpSelectAwardPopupEvent : public ServerEventData {
 public:
  TriggerPetPowerUpSelectAwardPopupEvent()
      : TriggerPetPowerUpSelectAwardPopupEvent(ServerCommands::TriggerPetSaleAwardPopup, 12) {}
  void ParseData(const INetworkData& data) override;

  int PowerUpsAwarded = 0;

 protected:
  using ServerEventData::ServerEventData;
};
class TriggerPetPowerUpSelectAllocatePopupEvent final : public TriggerPetPowerUpSelectAwardPopupEvent {
 public:
  TriggerPetPowerUpSelectAllocatePopupEvent()
      : TriggerPetPowerUpSelectAwardPopupEvent(ServerCommands::TriggerPetResourceAllocationPopup,
                                               EventPriority::TriggerPetPowerUpAllocationPopup) {}
};

class TriggerTazzleBingoBallsAddedPopupEvent final : public ServerEventData {
 public:
  TriggerTazzleBingoBallsAddedPopupEvent()
      : ServerEventData(ServerCommands::TriggerTazzleBingoBallsAddedPopup, EventPriority::TriggerBingoPopup,
                        Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override;

  bool BingoUnlocked = false;
  int BingoUnlockLevel = 0;
  std::string Message;  // "I+5 L+2": the letters are pictures of balls
};

// An album of cards, or one of its sets, is complete. Or its time is over, and there is a consolation.
class CardAlbumEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override;

  std::string AlbumId;

 protected:
  using ServerEventData::ServerEventData;
};
class TriggerCardCollectAlbumExpiredPopupEvent final : public CardAlbumEvent {
 public:
  TriggerCardCollectAlbumExpiredPopupEvent() : CardAlbumEvent(ServerCommands::TriggerCardCollectExpirationPopup, 12) {}
  void ParseData(const INetworkData& data) override;
};
class TriggerCardCollectPendingAlbumRewardPopupEvent final : public CardAlbumEvent {
 public:
  TriggerCardCollectPendingAlbumRewardPopupEvent()
      : CardAlbumEvent(ServerCommands::CardCollectPendingAlbumReward, -33) {}
  bool ConsolidateEvent(const INetworkData& data) override { return TextOf(data["albumId"]) == AlbumId; }
  void ParseData(const INetworkData& data) override;
};
class TriggerCardCollectPendingSetRewardPopupEvent final : public CardAlbumEvent {
 public:
  TriggerCardCollectPendingSetRewardPopupEvent() : CardAlbumEvent(ServerCommands::CardCollectPendingSetReward, -34) {}
  bool ConsolidateEvent(const INetworkData& data) override {
    return TextOf(data["albumId"]) == AlbumId && ValueOr(data["setIndex"], -1) == SetIndex;
  }
  void ParseData(const INetworkData& data) override;

  std::int64_t BonusCoins = 0;
  int SetIndex = 0;
};

// The player has missed a day of challenges, and may buy the row back.
class TriggerDailyChallengesPurchaseStreakPopupEvent final : public ServerEventData {
 public:
  TriggerDailyChallengesPurchaseStreakPopupEvent()
      : ServerEventData(ServerCommands::TriggerDailyChallengesPurchaseStreakPopup, 11) {}
  void ParseData(const INetworkData& data) override;

  bool HotStreak = false;
  int CurrentStreak = 0;
  Casino::ProductData ProductData;
};

class TournamentUnlockedEvent final : public ServerEventData {
 public:
  TournamentUnlockedEvent() : ServerEventData(ServerCommands::TournamentUnlocked, EventPriority::TournamentUnlocked) {}
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override;

  CarouselRoomType RoomType = CarouselRoomType::Tournament;
  Casino::TournamentType TournamentType = Casino::TournamentType::None;
};

// The wheel of the day.
class TriggerDailyBonusEvent : public LobbyEventData {
 public:
  TriggerDailyBonusEvent()
      : TriggerDailyBonusEvent(ServerCommands::TriggerDailyBonus, EventPriority::TriggerDailyBonus) {
    SetView("casino_dailybonus/DailyBonus");
  }

 protected:
  using LobbyEventData::LobbyEventData;
};
// It may be turned once more, for money and with greater prizes.
class TriggerDailyBonusPowerUpEvent : public TriggerDailyBonusEvent {
 public:
  TriggerDailyBonusPowerUpEvent() : TriggerDailyBonusPowerUpEvent(ServerCommands::TriggerDailyBonusPurchase) {
    SetView("casino_dailybonus/DailyBonus_PowerUp");
  }
  void ParseData(const INetworkData& data) override;

  std::int64_t Duration = 0;               // of the offer, in milliseconds
  std::optional<std::int64_t> ExpiryTime;  // as soon as it counts down
  int Multiplier = 0;
  Casino::ProductData ProductData;
  std::string PromoText;
  std::vector<std::int64_t> WheelValues;

 protected:
  explicit TriggerDailyBonusPowerUpEvent(const char* type)
      : TriggerDailyBonusEvent(type, EventPriority::TriggerDailyBonusPowerUp) {}
};
// While the player waits for the next day. The model of the bonus makes it.
class TriggerDailyBonusCountdownOfferEvent final : public TriggerDailyBonusPowerUpEvent {
 public:
  TriggerDailyBonusCountdownOfferEvent() : TriggerDailyBonusPowerUpEvent("TriggerDailyBonusCountdownOfferPopup") {
    SetView("casino_dailybonus/DailyBonus_Offer");
  }
};

class VIPLevelUpEvent final : public ServerEventData {
 public:
  VIPLevelUpEvent() : ServerEventData(ServerCommands::VIPLevelUp, EventPriority::VIPLevelUp) {}
  void ParseData(const INetworkData& data) override;

  VipLevel StartLevel = VipLevel::Bronze, EndLevel = VipLevel::Bronze;
  int StartXP = 0, EndXP = 0;
};

// Makes a new player familiar with one feature.
class TriggerOnboardingPopupEvent final : public ServerEventData {
 public:
  TriggerOnboardingPopupEvent()
      : ServerEventData(ServerCommands::TriggerOnboardingPopup, EventPriority::TriggerOnboardingPopup) {}
  bool ConsolidateEvent(const INetworkData& data) override { return TextOf(data["type"]) == Feature; }
  void ParseData(const INetworkData& data) override;

  std::string Feature;
};

// Levels mean something else now, and nobody has lost by it.
class TriggerOnboardingEconomyUpdatePopupEvent final : public ServerEventData {
 public:
  TriggerOnboardingEconomyUpdatePopupEvent()
      : ServerEventData(ServerCommands::TriggerOnboardingEconomyUpdatePopup, EventPriority::StartOfQueue(),
                        Repeat::Stays) {}
  void ParseData(const INetworkData& data) override;

  int PreviousLevel = 0, UpdatedLevel = 0;
};

}  // namespace Vorq::Casino

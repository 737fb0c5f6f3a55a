#pragma once

#include "ServerEventData.h"
#include "casino/model/player/PlayerTypes.h"
#include "casino/store/ProductData.h"
#include "integration/casino/CasinoStorePages.h"

// What the player may buy, and what he has just bought.
namespace Vorq::Casino {

// One product, cheaper for a short time. In a game it waits until the player asks for it.
class TriggerDealEvent final : public ServerEventData {
 public:
  TriggerDealEvent();
  void ParseData(const INetworkData& data) override;

  int BadgeIndex = 0;  // which of the three badges the popup wears; 0 when the server has words of its own
  std::int64_t Coins = 0, ExpiryTime = 0;
  float OriginalPrice = 0, SalePrice = 0;
  int DiscountPercent = 0, VipXp = 0;
  Casino::VipLevel VipLevel = Casino::VipLevel::Bronze;
  std::string Currency, ProductId, PromoText, StoreId;
  Casino::ProductData ProductData;
};

class TriggerSaleEvent final : public LobbyEventData {
 public:
  TriggerSaleEvent() : LobbyEventData(ServerCommands::TriggerSalePopup, EventPriority::TriggerSalePopup) {}
  void ParseData(const INetworkData& data) override;

  std::string PromoText;
};

// A present for a new player, or for whoever has followed a link.
class WelcomeOfferEvent final : public LobbyEventData {
 public:
  WelcomeOfferEvent()
      : LobbyEventData(ServerCommands::WelcomeBonusPromo, EventPriority::WelcomeBonusPromo, Repeat::Stays) {}
  void ParseData(const INetworkData& data) override;

  std::int64_t Diamonds = 0, VipXP = 0;
  std::string VipTier;
};

// The coins of a purchase on their way. Several purchases of a kind make one stream.
class PurchaseCoinsEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override;
  bool ConsolidateEvent(const INetworkData& data) override;

 protected:
  explicit PurchaseCoinsEvent(const char* type) : ServerEventData(type, EventPriority::CoinPurchase) {}
};
class PurchaseHourlyBonusEvent final : public PurchaseCoinsEvent {
 public:
  PurchaseHourlyBonusEvent() : PurchaseCoinsEvent(ServerCommands::PurchaseHourlyBonus) {}
};
class PurchasePiggyBankEvent final : public PurchaseCoinsEvent {
 public:
  PurchasePiggyBankEvent() : PurchaseCoinsEvent(ServerCommands::PurchasePiggyBank) {}
};

// The player is short of diamonds for what he wanted, and is offered some. The newest offer counts, and has its own
// turn, too.
class TriggerDiamondCrashoutEvent final : public ServerEventData {
 public:
  TriggerDiamondCrashoutEvent()
      : ServerEventData(ServerCommands::TriggerDiamondCrashout, EventPriority::StartOfQueue(), Repeat::RenewsAndStays) {
  }
  void ParseData(const INetworkData& data) override;

  std::vector<Casino::ProductData> Products;
  // He is in the store already: a second one over it would be one too many.
  bool ForceClosePopupWhenStoreButtonClicked = false;
};

// A part of the store has risen to a new level.
class CasinoStoreLevelUpEvent final : public ServerEventData {
 public:
  CasinoStoreLevelUpEvent() : ServerEventData(ServerCommands::CasinoStoreLevelUp, EventPriority::PlayerLevelUp) {}
  void ParseData(const INetworkData& data) override;

  Casino::CasinoStoreSection CasinoStoreSection = Casino::CasinoStoreSection::CoinStore;
  int Level = 0;
};

}  // namespace Vorq::Casino

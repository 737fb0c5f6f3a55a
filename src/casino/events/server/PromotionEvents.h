#pragma once

#include "ServerEventData.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/model/player/PlayerTypes.h"

// How promotions begin, go on and end. What they are about is known to their models. Times are the server's, in
// milliseconds.
namespace Vorq::Casino {

class TriggerPromoBigWinnerBonusInfoPopupEvent final : public ServerEventData {
 public:
  TriggerPromoBigWinnerBonusInfoPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoBigWinnerBonusInfoPopup, EventPriority::TriggerPromoSaleInfoPopup) {
  }
  void ParseData(const INetworkData& data) override;

  double PromotionDuration = 0;
};

// The coins that a promotion has brought in the end. The latest word counts.
class PromoRewardEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override;

 protected:
  using ServerEventData::ServerEventData;
};
class TriggerPromoBigWinnerBonusRewardPopupEvent final : public PromoRewardEvent {
 public:
  TriggerPromoBigWinnerBonusRewardPopupEvent()
      : PromoRewardEvent(ServerCommands::TriggerPromoBigWinnerBonusRewardPopup,
                         EventPriority::TriggerPromoRewardPopup) {}
};
class TriggerPromoGoodieBagRewardPopupEvent final : public PromoRewardEvent {
 public:
  TriggerPromoGoodieBagRewardPopupEvent()
      : PromoRewardEvent(ServerCommands::TriggerPromoGoodieBagRewardPopup,
                         EventPriority::TriggerPromoGoodieBagRewardPopup) {}
};

// The periodic bonus comes more often for a while.
class TriggerPromoVimbletonInfoPopupEvent final : public ServerEventData {
 public:
  TriggerPromoVimbletonInfoPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoVimbletonInfoPopup, EventPriority::TriggerPromoVimbeltonInfoPopup) {
  }
  void ParseData(const INetworkData& data) override;

  std::int64_t ExpiryTime = 0;
};

// The piggy bank holds more for its price.
class TriggerPromoZubberLuneInfoPopupEvent final : public ServerEventData {
 public:
  TriggerPromoZubberLuneInfoPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoZubberLuneInfoPopup,
                        EventPriority::TriggerPromoZubberLuneInfoPopup) {}
  void ParseData(const INetworkData& data) override;

  std::int64_t ExpiryTime = 0;
  std::string BonusPercent;
};

// Games are open to everybody, or to some before the others.
class TriggerPromoGameUnlockPopupEvent final : public LobbyEventData {
 public:
  TriggerPromoGameUnlockPopupEvent()
      : LobbyEventData(ServerCommands::PopupOpenToAllPromo, EventPriority::PopupOpenToAllPromo, Repeat::IsAbsorbed) {}
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override;

  std::optional<std::int64_t> ExpiryTime;
  std::vector<std::string> Machines;
  std::optional<VipLevel> VipUnlockLevel;  // of those who may play first
  bool FeaturedGame = false, NewGame = false;
  bool Qualified = true;  // the player is one of them
};

// A purchase has opened the goodie bag, or keeps it open longer.
class TriggerPromoGoodieBagActivatePopupEvent final : public ServerEventData {
 public:
  TriggerPromoGoodieBagActivatePopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoGoodieBagActivatePopup,
                        EventPriority::TriggerPromoGoodieBagActivatePopup) {}
  void ParseData(const INetworkData& data) override;

  float CoinBonusPercent = 0;
  std::int64_t Duration = 0;
  bool FirstActivation = true;
};

// A purchase would bring more than the goods: experience that counts double, for example.
class TriggerPromoSaleInfoPopupEvent : public ServerEventData {
 public:
  explicit TriggerPromoSaleInfoPopupEvent(const char* type = ServerCommands::TriggerPromoSaleInfoPopup)
      : ServerEventData(type, EventPriority::TriggerPromoSaleInfoPopup, Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override;

  int StartingDuration = 0;  // of what it brings, at most
  std::int64_t SaleExpiryTime = 0;
  std::string OfferText, SalePromoText;
};
class TriggerDoubleXpZandorSaleInfoPopupEvent final : public TriggerPromoSaleInfoPopupEvent {
 public:
  TriggerDoubleXpZandorSaleInfoPopupEvent()
      : TriggerPromoSaleInfoPopupEvent(ServerCommands::TriggerDoubleXpZandorSaleInfoPopup) {}
};

// From now on experience counts double.
class TriggerDoubleXpZandorActivatedPopupEvent final : public ServerEventData {
 public:
  TriggerDoubleXpZandorActivatedPopupEvent()
      : ServerEventData(ServerCommands::TriggerDoubleXpZandorActivatedPopup,
                        EventPriority::TriggerPromoSaleActivatedPopup, Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override;

  int StartingDuration = 0;
};

// How far the player has come in a spin-to-win promotion, and what it has brought.
class TriggerPromoSpinToWinProgressPopupEvent final : public ServerEventData {
 public:
  TriggerPromoSpinToWinProgressPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoSpinToWinProgressPopup,
                        EventPriority::TriggerPromoSpinToWinProgressPopup) {}
  void ParseData(const INetworkData& data) override;

  int WinCount = 0;
};
class TriggerPromoSpinToWinRewardPopupEvent final : public ServerEventData {
 public:
  TriggerPromoSpinToWinRewardPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoSpinToWinRewardPopup,
                        EventPriority::TriggerPromoSpinToWinRewardPopup) {}
  void ParseData(const INetworkData& data) override;

  std::string Behaviour;
  bool Repeatable = false;
  int WinCount = 0;
};
// Its model says when the time is up.
class TriggerPromoSpinToWinEndedPopupEvent final : public ServerEventData {
 public:
  TriggerPromoSpinToWinEndedPopupEvent(int winCount, const std::string& assetId)
      : ServerEventData("TriggerPromoSpinToWinEndedPopup", EventPriority::TriggerPromoSpinToWinEndedPopup,
                        Repeat::IsAbsorbed),
        WinCount(winCount) {
    SetView(assetId);
  }

  const int WinCount;
};

// Whoever buys today gets something tomorrow.
class TriggerBOGOCongratsPopupEvent final : public ServerEventData {
 public:
  TriggerBOGOCongratsPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoBOGOPurchasePopup, EventPriority::TriggerBOGOCongratsPopup) {}
  void ParseData(const INetworkData& data) override;

  std::int64_t CoinReward = 0;
};
class TriggerBOGORewardPopupEvent final : public ServerEventData {
 public:
  TriggerBOGORewardPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoBOGORewardPopup, EventPriority::TriggerBOGORewardPopup) {}
  void ParseData(const INetworkData& data) override;
};

// Cards are easier to come by for a while.
class CardCollectPromoActivatedEvent final : public ServerEventData {
 public:
  CardCollectPromoActivatedEvent()
      : ServerEventData(ServerCommands::CardCollectPromoActivatedEvent, EventPriority::EndOfQueue()) {}
  void ParseData(const INetworkData& data) override;

  std::int64_t ExpiryTime = 0;
  std::string PromoText;
  CardCollectPromoType PromoType = CardCollectPromoType::None;
};

}  // namespace Vorq::Casino

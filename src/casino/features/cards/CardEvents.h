#pragma once

#include "base/commands/play/Cards.h"
#include "casino/events/ClientEvents.h"
#include "casino/events/server/ServerEventData.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ICardCollectModel.h"

namespace Vorq::Casino {

inline Ref<ICardCollectModel> Cards() { return ICasinoModel::Instance()->CardCollectModel(); }

// Opens the player's album.
class TriggerCardCollectPopupEvent : public LaunchPopupEvent {
 public:
  explicit TriggerCardCollectPopupEvent(std::optional<float> priority = {})
      : LaunchPopupEvent("TriggerCardCollectPopup", {}, priority) {
    AddSecondaryAssetBundle(Cards()->CurrentAlbumData().AssetData.BundleId);
  }
};

// Shows the spare cards that were traded, and the coins that they have brought.
class TriggerCardCollectDuplicateCardRewardsPopupEvent : public ClientEvent {
 public:
  TriggerCardCollectDuplicateCardRewardsPopupEvent(const std::vector<CardCollectCardData>& duplicateCards,
                                                   std::int64_t coinReward)
      : ClientEvent(EventPriority::TriggerCardCollectDuplicateCardRewardsPopup),
        DuplicateCards(duplicateCards),
        CoinReward(coinReward) {
    assetData = Integration::AssetData::FromId("casino_cardcollect/ItemCelebration_DuplicateCards");
  }
  std::string Type() const override { return "TriggerDuplicateCardsAwardSequencePopup"; }
  bool ConsolidateEvent(const INetworkData&) override { return false; }

  const std::vector<CardCollectCardData> DuplicateCards;
  const std::int64_t CoinReward;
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

// Cards are easier to come by for a while.
class CardCollectPromoActivatedEvent final : public ServerEventData {
 public:
  CardCollectPromoActivatedEvent()
      : ServerEventData(ServerCommands::CardCollectPromoActivatedEvent, EventPriority::EndOfQueue()) {}
  void ParseData(const INetworkData& data) override;

  std::string PromoText;
  CardCollectPromoType PromoType = CardCollectPromoType::None;
};

}  // namespace Vorq::Casino

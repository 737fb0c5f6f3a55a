#pragma once

#include "casino/events/ClientEvents.h"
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

}  // namespace Vorq::Casino

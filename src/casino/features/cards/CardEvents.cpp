#include "CardEvents.h"

#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerCardCollectAlbumExpiredPopupEvent> albumEnds(
    ServerCommands::TriggerCardCollectExpirationPopup);
static const ServerEvent<TriggerCardCollectPendingAlbumRewardPopupEvent> albumComplete(
    ServerCommands::CardCollectPendingAlbumReward);
static const ServerEvent<TriggerCardCollectPendingSetRewardPopupEvent> setComplete(
    ServerCommands::CardCollectPendingSetReward);
static const ServerEvent<CardCollectPromoActivatedEvent> promotionBegins(
    ServerCommands::CardCollectPromoActivatedEvent);

void CardAlbumEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["albumId"], AlbumId);
  TakeValue(data["coinAward"], totalCoinsAwarded);
  AddSecondaryAssetBundle(Network::CasinoAssetBundles::GetCardCollectAlbumBundleId(AlbumId));
}

void TriggerCardCollectAlbumExpiredPopupEvent::ParseData(const INetworkData& data) {
  CardAlbumEvent::ParseData(data);
  TakeValue(data["coinReward"], totalCoinsAwarded);
  SetView(totalCoinsAwarded > 0 ? "casino_cardcollect/Popup_AlbumEnded_Prize"
                                : "casino_cardcollect/Popup_AlbumEnded_NoPrize");
}

void TriggerCardCollectPendingAlbumRewardPopupEvent::ParseData(const INetworkData& data) {
  CardAlbumEvent::ParseData(data);
  SetView("casino_cardcollect/Popup_AlbumCompleted");
}

void TriggerCardCollectPendingSetRewardPopupEvent::ParseData(const INetworkData& data) {
  CardAlbumEvent::ParseData(data);
  SetView("casino_cardcollect/Popup_SetCompleted");
  TakeValue(data["bonusAward"], BonusCoins);
  TakeValue(data["setIndex"], SetIndex);
}

void CardCollectPromoActivatedEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  ExpiryTime = ValueOr(data["expiryTime"], std::int64_t{0});
  PromoText = TextOf(data["promoText"]);
  PromoType = CardCollectPromoTypes::ConvertStringToEnum(TextOf(data["promoType"]));
}

}  // namespace Vorq::Casino

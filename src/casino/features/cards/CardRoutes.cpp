#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup cards("TriggerCardCollectPopup",
                              {.view = "casino_cardcollect/Popup_CardCollect", .mayBeWished = true});
static const NamedPopup unlocked("CardCollectFeatureUnlocked",
                                 {.view = "casino_cardcollect/Popup_CardCollect_FeatureUnlocked", .priority = -36});
static const NamedPopup newAlbum("TriggerCardCollectNewAlbumStartedPopup",
                                 {.view = "casino_cardcollect/Popup_NewAlbumStarted",
                                  .priority = -34,
                                  .mayBeWished = true});
static const NamedPopup booster(
    "CardCollectPromoInfoPopup",
    {.view = "casino_promo_extraincentive_cardbooster/Popup_Promo_ExtraIncentive_CardBooster_Info", .priority = 10});

static Counted<IEventData> Album() {
  const auto album = MakeCounted<LaunchPopupEvent>("TriggerCardCollectPopup");
  album->AddSecondaryAssetBundle(ICasinoModel::Instance()->CardCollectModel()->CurrentAlbumData().AssetData.BundleId);
  return album;
}

static const WidgetRoute button(WidgetType::CardCollect, [](CasinoController& hub) {
  if (ICasinoModel::Instance()->CardCollectModel()->Unlocked()) hub.Queue(Album());
});

static const PopupRoute info(PopupLayerComponentType::CardCollectInfo,
                             [](CasinoController& hub) { hub.Queue(Album()); });

// What is special about the album now, or about its cards in the store.
static const WidgetRoute promotion(WidgetType::PromoCardCollect, [](CasinoController& hub) {
  const auto cards = ICasinoModel::Instance()->CardCollectModel();
  const bool isPromoted = cards->ActivePromotionExpirationTime().has_value();
  const auto news = isPromoted ? cards->ActivePromotionInfoPopupData()
                               : ICasinoModel::Instance()->CasinoStoreModel()->SaleInfoPopupEventData();
  if (news) {
    hub.Queue(news);
  } else if (isPromoted) {
    hub.Queue(Album());
  }
});

}  // namespace Vorq::Casino

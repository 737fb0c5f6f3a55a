#include "CardEvents.h"
#include "base/commands/play/Cards.h"
#include "casino/features/Feature.h"
#include "casino/model/features/ICasinoStoreModel.h"

namespace Vorq::Casino {

static const NamedPopup album("TriggerCardCollectPopup",
                              {.view = "casino_cardcollect/Popup_CardCollect", .mayBeWished = true});
static const NamedPopup unlocked(ServerCommands::TriggerCardCollectFeatureUnlockedPopup,
                                 {.view = "casino_cardcollect/Popup_CardCollect_FeatureUnlocked", .priority = -36});
static const NamedPopup upcoming(ServerCommands::TriggerCardCollectUpcomingSeasonPopup,
                                 {.view = "casino_cardcollect/Popup_AlbumStartingSoon", .priority = 0});
static const NamedPopup newAlbum("TriggerCardCollectNewAlbumStartedPopup",
                                 {.view = "casino_cardcollect/Popup_NewAlbumStarted",
                                  .priority = -34,
                                  .mayBeWished = true});
static const NamedPopup boosterOffer(
    ServerCommands::CardCollectPromoInfoPopup,
    {.view = "casino_promo_extraincentive_cardbooster/Popup_Promo_ExtraIncentive_CardBooster_Info", .priority = 10});
static const ServerEvent<LaunchPopupEvent> boosterOfferFromServer(ServerCommands::CardCollectPromoInfoPopup);

// They show the album that is meant.
static const struct AlbumNews {
  AlbumNews(const char* command) {
    const auto make = [command](const INetworkData&) -> Counted<IEventData> {
      const auto news = MakeCounted<LaunchPopupEvent>(command);
      news->AddSecondaryAssetBundle(Cards()->CurrentAlbumData().AssetData.BundleId);
      return news;
    };
    EventQueueModel::RegisterServerEvent(command, make);
  }
} unlockedFromServer(ServerCommands::TriggerCardCollectFeatureUnlockedPopup),
    upcomingFromServer(ServerCommands::TriggerCardCollectUpcomingSeasonPopup);

static const WidgetRoute button(WidgetType::CardCollect, [](CasinoHub& hub) {
  if (Cards()->Unlocked()) hub.Queue(MakeCounted<TriggerCardCollectPopupEvent>());
});

// What is special about the album now, or about its cards in the store.
static const WidgetRoute promotion(WidgetType::PromoCardCollect, [](CasinoHub& hub) {
  const bool isPromoted = Cards()->ActivePromotionType().has_value();
  const auto news = isPromoted ? Cards()->ActivePromotionInfoPopupData()
                               : ICasinoModel::Instance()->CasinoStoreModel()->SaleInfoPopupEventData();
  if (news) {
    hub.Queue(news);
  } else if (isPromoted) {
    hub.Queue(MakeCounted<TriggerCardCollectPopupEvent>());
  }
});

}  // namespace Vorq::Casino

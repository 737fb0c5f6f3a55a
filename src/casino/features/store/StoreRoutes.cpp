#include "base/commands/offers/Store.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "foundation/formats/CoinUtils.h"

// Much in the casino leads into its store.
namespace Vorq::Casino {

using enum CasinoStoreSection;

// A part of the store has risen to a new level.
class CasinoStoreLevelUpEvent final : public ServerEventData {
 public:
  CasinoStoreLevelUpEvent() : ServerEventData(ServerCommands::CasinoStoreLevelUp, EventPriority::PlayerLevelUp) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetView("casino_store_shared/Popup_NewStoreUnlocked");
    if (const INetworkData section = data["sectionType"]) {
      CasinoStoreSection = CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum(TextOf(section));
    }
    TakeValue(data["sectionLevel"], Level);
  }

  Casino::CasinoStoreSection CasinoStoreSection = Casino::CasinoStoreSection::CoinStore;
  int Level = 0;
};
static const ServerEvent<CasinoStoreLevelUpEvent> storeLevel(ServerCommands::CasinoStoreLevelUp);

template <CasinoStoreSection section>
static void Open(CasinoHub& hub) {
  hub.Queue(MakeCounted<TriggerCasinoStorePopupEvent>(section));
}
static const WidgetRoute bingoSale(WidgetType::BingoSale, Open<CoinStore>);
static const WidgetRoute doubleXp(WidgetType::DoubleXpZandor, Open<CoinStore>);
static const WidgetRoute goodieBag(WidgetType::PromoGoodieBag, Open<CoinStore>);

static const TileRoute coins(CarouselItemType::PromoCoinStore, Open<CoinStore>);
static const TileRoute cards(CarouselItemType::PromoCardCollect, Open<CoinStore>);
static const TileRoute goodies(CarouselItemType::PromoGoodieBag, Open<CoinStore>);
static const TileRoute diamonds(CarouselItemType::PromoDiamondStore, Open<DiamondStore>);

static const PopupRoute coinInfo(PopupLayerComponentType::CoinStoreInfo, Open<CoinStore>);
static const PopupContent<CasinoStoreLevelUpEvent> level(
    PopupLayerComponentType::CoinStoreInfo, [](PopupCTAComponent& popup, const CasinoStoreLevelUpEvent& event) {
      popup.SetText("LevelText", Integration::CoinUtils::ConvertNumberToCoinString(event.Level));
      popup.ShowText("LevelText", event.Level > 0);  // the server need not say which
    });
static const PopupRoute goodieInfo(PopupLayerComponentType::GoodieBagInfo, Open<CoinStore>);
static const PopupRoute diamondInfo(PopupLayerComponentType::DiamondStoreInfo, Open<DiamondStore>);

}  // namespace Vorq::Casino

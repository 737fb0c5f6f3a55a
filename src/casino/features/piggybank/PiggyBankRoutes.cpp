#include "base/commands/offers/PiggyBank.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPiggyBankModel.h"
#include "integration/INetworkManager.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

// The piggy bank holds more for its price.
class TriggerPromoZubberLuneInfoPopupEvent final : public ServerEventData {
 public:
  TriggerPromoZubberLuneInfoPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoZubberLuneInfoPopup,
                        EventPriority::TriggerPromoZubberLuneInfoPopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["expiryTime"], ExpiryTime);
    TakeValue(data["bonusPercent"], BonusPercent);
  }

  std::string BonusPercent;
};
static const ServerEvent<TriggerPromoZubberLuneInfoPopupEvent> piggyBankSale(
    ServerCommands::TriggerPromoZubberLuneInfoPopup);

static const NamedPopup popup(ServerCommands::TriggerPiggyBankPopup,
                              {.viewNow = [] { return ICasinoModel::Instance()->PiggyBankModel()->AssetData(); },
                               .mayBeWished = true});

// The server offers it, too. That waits for what is more urgent, and may have a view of its own.
static const struct OfferFromServer {
  OfferFromServer() {
    const auto make = [](const INetworkData& data) -> Counted<IEventData> {
      const std::string view = ReplaceAll(TextOf(data["assetId"]), "casino_elements_1", "casino_piggybank");
      return MakeCounted<LaunchPopupEvent>(
          ServerCommands::TriggerPiggyBankPopup,
          view.empty() ? std::nullopt : std::optional(Integration::AssetData::FromId(view)),
          float{EventPriority::TriggerPromoSaleInfoPopup});
    };
    EventQueueModel::RegisterServerEvent(ServerCommands::TriggerPiggyBankPopup, make);
  }
} offerFromServer;

// When its time is up the player may buy it out a last time. Then there is another one. The server may leave it open
// when that is.
static const auto refreshWhenOver = [](Foundation::IVisualComponent&) {
  const auto casino = ICasinoModel::Instance();
  const std::int64_t end = casino->PiggyBankModel()->ExpiryTime();
  if (end == 0 || end >= casino->ServerTime()) return;
  casino->EventQueueModel()->RemoveEventsOfType(ServerCommands::TriggerPiggyBankPopup);
  Integration::INetworkManager::Send(Integration::RefreshPromoRequest("PiggyBank"));
};
static void Fill(PopupCTAComponent& popup) {
  const auto model = ICasinoModel::Instance()->PiggyBankModel();
  popup.SetExpirationTime(model->ExpiryTime());
  popup.SetProductData(model->ProductData());
  if (!model->BonusPercent().empty()) popup.SetText("BonusPercent", model->BonusPercent());
}
static const PopupContent<> bank(PopupLayerComponentType::PiggyBank, [](PopupCTAComponent& popup) {
  const auto model = ICasinoModel::Instance()->PiggyBankModel();
  Fill(popup);
  const bool isForSale = !model->ProductData().ProductId.empty();  // else the server has yet to tell for how much
  if (!isForSale) model->DataUpdateEvent.Add({&popup, [&popup] { Fill(popup); }});
  popup.CountdownExpiredEvent.Add({&popup, [&popup] { popup.SetText("LastChance", ""); }});
  popup.ComponentHidingEvent.Add({&popup, refreshWhenOver});
});

static void Open(CasinoHub& hub) { hub.Launch(ServerCommands::TriggerPiggyBankPopup); }
static const TileRoute sale(CarouselItemType::PromoPiggyBankSale, Open);
static const PopupRoute info(PopupLayerComponentType::PiggyBankInfo, Open);

static const ServerToast<GenericToastData> upgrade(ServerCommands::PiggyBankDealUpgrade, "Toast_PiggyBank_DealUpgrade");
static const ToastRoute openUpgraded(ServerCommands::PiggyBankDealUpgrade, Open);

// Nothing more fits in.
class FullPiggyBankToastData : public ProductToastData {
 public:
  explicit FullPiggyBankToastData(const INetworkData& data)
      : ProductToastData(ICasinoModel::Instance()->PiggyBankModel()->ProductData()) {
    TakeValue(data["total"], ProductData.Deliverables[ProductDeliverableType::Coins].Value);
    const bool isPromoted = ICasinoModel::Instance()->PiggyBankModel()->PromotionActive();
    Asset = Integration::AssetData{Network::CasinoAssetBundles::Toasts,
                                   isPromoted ? "Toast_PiggyBank_Full_Promo" : "Toast_PiggyBank_Full_Default"};
  }
};
static const ServerToast<FullPiggyBankToastData> full(ServerCommands::PiggyBankCapped);

static void BuyOut(CasinoHub& hub, const ToastData& toast) {
  if (const auto bank = toast.Data.As<ProductToastData>()) hub.MakePurchase(bank->ProductData);
}
static const ToastRoute buyFull(ServerCommands::PiggyBankCapped, BuyOut);
static const ToastRoute buyExpiring(ServerCommands::PiggyBankExpiringSoon, BuyOut);

}  // namespace Vorq::Casino

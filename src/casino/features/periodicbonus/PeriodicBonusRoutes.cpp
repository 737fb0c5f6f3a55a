#include "PeriodicBonusModel.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "casino/lobby/ICarouselController.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/widgets/IWidgetControllers.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/HourlyBonusCollectRequest.h"

namespace Vorq::Casino {

// The periodic bonus comes more often for a while.
class TriggerPromoVimbletonInfoPopupEvent final : public ServerEventData {
 public:
  TriggerPromoVimbletonInfoPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoVimbletonInfoPopup, EventPriority::TriggerPromoVimbeltonInfoPopup) {
  }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["expiryTime"], ExpiryTime);
  }
};
static const ServerEvent<TriggerPromoVimbletonInfoPopupEvent> frequentBonus(
    ServerCommands::TriggerPromoVimbletonInfoPopup);

static const NamedPopup boost("TriggerPeriodicBonusKerflufflePopup",
                              {.view = "casino_periodicbonus/Popup_PeriodicBonus_Kerfluffle", .consolidates = false});

static const PopupContent<> offer(PopupLayerComponentType::PurchasePeriodicBonus, [](PopupCTAComponent& popup) {
  if (const auto product = ICasinoModel::Instance()->PeriodicBonusModel()->ProductData())
    popup.SetProductData(*product);
  popup.ShowWatchAd(true);
});
static const PopupContent<TriggerPromoVimbletonInfoPopupEvent> moreOften(
    PopupLayerComponentType::VimbletonInfo,
    [](PopupCTAComponent& popup, const TriggerPromoVimbletonInfoPopupEvent& promotion) {
      popup.SetExpirationTime(promotion.ExpiryTime);
    });

// The button rests until the coins are there.
static const WidgetRoute button(WidgetType::PeriodicBonus, [](CasinoHub& hub) {
  const auto bonus = ICasinoModel::Instance()->PeriodicBonusModel();
  const auto product = bonus->ProductData();
  const bool isReady = bonus->CurrentState() == PeriodicBonusState::Collect;
  if (!isReady && !product) return;
  IFooterController::Instance()->DisableWidgetButton({WidgetType::PeriodicBonus});
  if (!isReady) return hub.MakePurchase(*product);
  ICarouselController::Instance()->DisableInteraction();
  Integration::INetworkManager::Send(Integration::HourlyBonusCollectRequest());
});

static const TileRoute frequent(CarouselItemType::PromoFrequentPeriodicBonus, [](CasinoHub& hub) {
  const auto bonus = ICasinoModel::Instance()->PeriodicBonusModel().As<PeriodicBonusModel>();
  if (bonus && bonus->FrequentBonusPromoPopupData()) hub.Queue(bonus->FrequentBonusPromoPopupData());
});

static const Opening opening([](CasinoHub& hub) {
  ICasinoModel::Instance()->PeriodicBonusModel()->PeriodicBonusCollectedEvent.Add(
      {&hub, [&hub] {
         ICarouselController::Instance()->EnableInteraction();
         IFooterController::Instance()->EnableWidgetButton({WidgetType::PeriodicBonus});
         IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
             AnimationOverlayType::CoinStream, {.EmissionDuration = 2,
                                                .StartPointId = UIAnimationPoint::FooterPeriodicBonus,
                                                .EndPointId = UIAnimationPoint::TopHudCoinBalance});
         hub.UpdateCoinBalance(2);
         const auto bonus = ICasinoModel::Instance()->PeriodicBonusModel().As<PeriodicBonusModel>();
         if (bonus && bonus->TakePurchasePopup()) hub.Launch("TriggerPeriodicBonusKerflufflePopup");
       }});
});

}  // namespace Vorq::Casino

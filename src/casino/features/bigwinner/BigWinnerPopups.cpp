#include "base/commands/offers/BigWinner.h"
#include "casino/features/Feature.h"
#include "casino/views/PromoBigWinnerBonusStateAnimator.h"
#include "foundation/formats/CasinoUtils.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

class TriggerPromoBigWinnerBonusInfoPopupEvent final : public ServerEventData {
 public:
  TriggerPromoBigWinnerBonusInfoPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoBigWinnerBonusInfoPopup, EventPriority::TriggerPromoSaleInfoPopup) {
  }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["bigWinDuration"], PromotionDuration);
  }

  double PromotionDuration = 0;
};
static const ServerEvent<TriggerPromoBigWinnerBonusInfoPopupEvent> bigWinner(
    ServerCommands::TriggerPromoBigWinnerBonusInfoPopup);

static const PlainServerEvent bigWinnerBegins(
    ServerCommands::TriggerPromoBigWinnerBonusActivatedPopup,
    {.priority = EventPriority::TriggerPromoActivatedPopup,
     .view = "casino_promo_bigwinnerbonus/Popup_Promo_BigWinnerBonus_Activated"});

class TriggerPromoBigWinnerBonusRewardPopupEvent final : public PromoRewardEvent {
 public:
  TriggerPromoBigWinnerBonusRewardPopupEvent()
      : PromoRewardEvent(ServerCommands::TriggerPromoBigWinnerBonusRewardPopup,
                         EventPriority::TriggerPromoRewardPopup) {}
};
static const ServerEvent<TriggerPromoBigWinnerBonusRewardPopupEvent> bigWinnerEnds(
    ServerCommands::TriggerPromoBigWinnerBonusRewardPopup);

// How much the largest win has brought so far.
class PromoBigWinnerBonusProgressPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(stateAnimator));
  }

  void UpdateActivePromotionValues(const IPromoBigWinnerBonusModel& promotion) {
    using Integration::CoinUtils;
    SetText("CurrentCoinValue", CoinUtils::ConvertNumberToCoinString(promotion.CurrentCoinValue()), true);
    SetText("MaximumCoinValue", CoinUtils::ConvertNumberToCoinString(promotion.MaximumCoinValue()), true);
    if (stateAnimator) stateAnimator->UpdateState(promotion);
    if (promotion.PromotionExpiryTime()) SetExpirationTime(*promotion.PromotionExpiryTime());
  }

 private:
  Ref<PromoBigWinnerBonusStateAnimator> stateAnimator;
};
static const Registered<PromoBigWinnerBonusProgressPopup> registeredPromoBigWinnerBonusProgressPopup;

// "Up to 50 times your bet."
static void WriteMultiplier(PopupCTAComponent& popup, const IPromoBigWinnerBonusModel& promotion) {
  for (const char* text : {"Disclaimer", "Header", "PopupDisclaimer"}) {
    popup.SetText(text, std::to_string(promotion.MaximumMultiplier()));
  }
}

static void ShowState(PopupCTAComponent& popup) {
  const auto promotion = ICasinoModel::Instance()->PromoBigWinnerBonusModel();
  const auto view = dynamic_cast<PromoBigWinnerBonusProgressPopup*>(&popup);
  if (!view || !promotion || !promotion->PromotionExpiryTime()) return;
  view->UpdateActivePromotionValues(*promotion);
  WriteMultiplier(popup, *promotion);
}
// The server may say that it has begun before it says what there is to win.
static const PopupContent<> state(PopupLayerComponentType::PromoBigWinnerBonusProgress, [](PopupCTAComponent& popup) {
  ShowState(popup);
  const auto promotion = ICasinoModel::Instance()->PromoBigWinnerBonusModel();
  if (promotion) promotion->DataUpdateEvent.Add({&popup, [&popup] { ShowState(popup); }});
});

// The store sells the way into it.
static const PopupContent<TriggerPromoBigWinnerBonusInfoPopupEvent> info(
    PopupLayerComponentType::CoinStoreInfo,
    [](PopupCTAComponent& popup, const TriggerPromoBigWinnerBonusInfoPopupEvent& event) {
      popup.SetText("Duration", CasinoUtils::AbbreviateTime(event.PromotionDuration / 1000));
      if (const auto promotion = ICasinoModel::Instance()->PromoBigWinnerBonusModel())
        WriteMultiplier(popup, *promotion);
    });

}  // namespace Vorq::Casino

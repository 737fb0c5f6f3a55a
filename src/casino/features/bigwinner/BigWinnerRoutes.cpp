#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPromoBigWinnerBonusModel.h"

namespace Vorq::Casino {

static constexpr char progress[] = "TriggerPromoBigWinnerBonusProgress";
static const NamedPopup popup(progress, {.view = "casino_promo_bigwinnerbonus/Popup_Promo_BigWinnerBonus_Activated"});

static const WidgetRoute button(WidgetType::PromoBigWinnerBonus, [](CasinoHub& hub) {
  const auto promotion = ICasinoModel::Instance()->PromoBigWinnerBonusModel();
  if (promotion && promotion->PromotionActive()) return hub.Launch(progress);
  if (promotion && promotion->InfoPopupData()) hub.Queue(promotion->InfoPopupData());
});

// It is the store that brings the player into the promotion.
static const TileRoute tile(CarouselItemType::PromoBigWinnerBonus, [](CasinoHub& hub) {
  const auto promotion = ICasinoModel::Instance()->PromoBigWinnerBonusModel();
  if (promotion && promotion->PromotionActive()) return hub.Launch(progress);
  if (promotion) hub.Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
});

}  // namespace Vorq::Casino

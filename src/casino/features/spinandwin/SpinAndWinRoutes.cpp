#include "casino/features/Feature.h"

namespace Vorq::Casino {

// Its end, TriggerPromoSpinToWinEndedPopup, will take the tile "BannerSpinBonusPromo" away. The model is to queue it.
static void ShowProgress(CasinoController& hub) {
  const auto promotion = ICasinoModel::Instance()->PromoSpinAndWinModel();
  if (promotion && promotion->ProgressPopupData()) hub.Queue(promotion->ProgressPopupData());
}
static const WidgetRoute button(WidgetType::PromoSpinAndWin, ShowProgress);
static const TileRoute tile(CarouselItemType::PromoSpinAndWin, ShowProgress);

}  // namespace Vorq::Casino

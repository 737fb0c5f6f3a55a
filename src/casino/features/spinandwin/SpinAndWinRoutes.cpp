#include "casino/features/Feature.h"
#include "casino/model/features/IPromoSpinAndWinModel.h"

namespace Vorq::Casino {

static void ShowProgress(CasinoHub& hub) {
  const auto promotion = ICasinoModel::Instance()->PromoSpinAndWinModel();
  if (promotion && promotion->ProgressPopupData()) hub.Queue(promotion->ProgressPopupData());
}
static const WidgetRoute button(WidgetType::PromoSpinAndWin, ShowProgress);
static const TileRoute tile(CarouselItemType::PromoSpinAndWin, ShowProgress);

}  // namespace Vorq::Casino

#include "casino/features/Feature.h"

namespace Vorq::Casino {

static const NamedPopup popup("TriggerBingoPopup",
                              {.view = "casino_bingo/Popup_Bingo", .priority = EventPriority::TriggerBingoPopup});
static const WidgetRoute button(WidgetType::Bingo, [](CasinoController& hub) {
  if (ICasinoModel::Instance()->BingoModel()->Unlocked()) hub.Launch("TriggerBingoPopup");
});

}  // namespace Vorq::Casino

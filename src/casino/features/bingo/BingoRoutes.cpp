#include "casino/features/Feature.h"

namespace Vorq::Casino {

// In the last round the lights go out.
static std::optional<Integration::AssetData> View() {
  const bool isBlackout = ICasinoModel::Instance()->BingoModel()->CurrentState() == BingoState::BlackoutBonusGame;
  return Integration::AssetData::FromId(isBlackout ? "casino_bingo_blackout/Popup_Bingo_Blackout"
                                                   : "casino_bingo/Popup_Bingo");
}
static const NamedPopup popup("TriggerBingoPopup", {.viewNow = View, .priority = EventPriority::TriggerBingoPopup});
static const WidgetRoute button(WidgetType::Bingo, [](CasinoController& hub) {
  if (ICasinoModel::Instance()->BingoModel()->Unlocked()) hub.Launch("TriggerBingoPopup");
});

}  // namespace Vorq::Casino

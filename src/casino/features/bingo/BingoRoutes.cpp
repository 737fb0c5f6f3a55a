#include "casino/events/server/FeatureEvents.h"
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

static const PopupContent<TriggerTazzleBingoBallsAddedPopupEvent> balls(
    PopupLayerComponentType::BingoBallsAdded,
    [](PopupCTAComponent& popup, const TriggerTazzleBingoBallsAddedPopupEvent& event) {
      popup.SetText("Message", event.Message, true);
      popup.ShowText("Disclaimer", !event.BingoUnlocked);
      if (!event.BingoUnlocked) popup.SetText("Disclaimer", std::to_string(event.BingoUnlockLevel), true);
    });

}  // namespace Vorq::Casino

#include "casino/features/Feature.h"
#include "casino/icons/NotificationCount.h"
#include "casino/model/features/IGiftingModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// Counts the gifts that wait for the player.
class GiftingWidgetButton final : public ModelWidget<CasinoWidgetButton, IGiftingModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(giftsReceivedNotification, dailyMysteryCollect, dailyMysteryNew));
  }

  void ShowTooltip() override {
    const auto state = model ? model->ToolTipState() : GiftingToolTipState::Disabled;
    if (state == GiftingToolTipState::Disabled) return;
    Switch(dailyMysteryNew, state == GiftingToolTipState::DailyMysteryNew);
    Switch(dailyMysteryCollect, state == GiftingToolTipState::DailyMysteryCollect);
    CasinoWidgetButton::ShowTooltip();
  }

 protected:
  void ModelUpdateHandler() override {
    if (giftsReceivedNotification) giftsReceivedNotification->SetCount(model->AvailableGifts());
  }

 private:
  Ref<NotificationCount> giftsReceivedNotification;
  Ref<SceneObject> dailyMysteryCollect, dailyMysteryNew;
};
static const Registered<GiftingWidgetButton> registeredGiftingWidgetButton;

}  // namespace Vorq::Casino

#include "casino/features/Feature.h"
#include "casino/model/features/ICardCollectModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/CasinoWidgetPanel.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// Whether a promotion of the cards is going on.
class PromoCardCollectWidgetButton final : public ModelWidget<CasinoWidgetButton, ICardCollectModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(lockIcon, stateAnimator));
  }

 protected:
  void ListenTo(ICardCollectModel& cards) override {
    cards.ActivePromotionStateChangedEvent.AddUnique(this, &PromoCardCollectWidgetButton::Refresh);
  }
  void ModelUpdateHandler() override {
    const bool isOn = model->ActivePromotionType().has_value();
    Switch(lockIcon, !isOn);
    stateAnimator->Play(isOn ? "Activated" : "Deactivated");
  }

 private:
  Ref<SceneObject> lockIcon;
  Ref<Animator> stateAnimator;
};
static const Registered<PromoCardCollectWidgetButton> registeredPromoCardCollectWidgetButton;

// And for how long.
class PromoCardCollectWidgetPanel final : public ModelWidget<CasinoWidgetPanel, ICardCollectModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetPanel::Describe(fields);
    fields(NAMED(activeStateCountdownClock, stateAnimator));
  }

 protected:
  void ListenTo(ICardCollectModel& cards) override {
    cards.ActivePromotionStateChangedEvent.AddUnique(this, &PromoCardCollectWidgetPanel::Refresh);
  }
  void ModelUpdateHandler() override {
    CountDown(activeStateCountdownClock, model->ActivePromotionExpirationTime());
    stateAnimator->Play(model->ActivePromotionType() ? "Activated" : "Deactivated");
  }

 private:
  Ref<CountdownClock> activeStateCountdownClock;
  Ref<Animator> stateAnimator;
};
static const Registered<PromoCardCollectWidgetPanel> registeredPromoCardCollectWidgetPanel;

}  // namespace Vorq::Casino

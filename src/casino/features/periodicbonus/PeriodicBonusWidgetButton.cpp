#include "PeriodicBonusModel.h"
#include "casino/shelves/ProductDetails.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"
#include "engine/input/PointerDispatcher.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

// Counts down to the coins, and fills up while they wait.
class PeriodicBonusWidgetButton : public ModelWidget<CasinoWidgetButton, PeriodicBonusModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields("audioCollectDown, audioCountdownDown", audioCollectDown.clip, audioCountdownDown.clip);
    fields(NAMED(collectStateAnimator, collectStateContainer, collectCoinsText, collectProgressAnimator,
                 countdownStateContainer, promotionStateContainer, powerUpProductDetails));
  }

  // The coins have come, or are offered again.
  void Enable() override {
    CasinoWidgetButton::Enable();
    Refresh();
  }

 protected:
  void OnEnabled() override {
    ModelWidget::OnEnabled();
    audioCollectDown.Load();
    audioCountdownDown.Load();
  }
  void OnDisabled() override {
    CasinoWidgetButton::OnDisabled();
    audioCollectDown.Unload();
    audioCountdownDown.Unload();
  }
  void OnInputClick() override {
    if (model) (IsReady() ? audioCollectDown : audioCountdownDown).Play();
    CasinoWidgetButton::OnInputClick();
    const bool isAsked = model && IsReady() && !EnabledState();
    if (isAsked && collectCoinsText) collectCoinsText->SetText("...");
  }

  void ModelUpdateHandler() override {
    const int steps = model->CollectCount();
    if (collectProgressAnimator) {
      collectProgressAnimator->Play(steps > 0 && steps <= 4 ? "State_" + std::to_string(steps) : "Empty");
    }
    if (collectStateContainer) {
      if (collectStateContainer->Active() && !IsReady()) PointerDispatcher::Renew(this);  // it sells coins now
      collectStateContainer->SetActive(IsReady());
    }
    if (countdownStateContainer) countdownStateContainer->SetActive(!IsReady());
    if (promotionStateContainer) promotionStateContainer->SetActive(model->FrequentBonusPromoActive());
    const auto product = model->ProductData();
    Switch(powerUpProductDetails, product.has_value());
    if (powerUpProductDetails && product) powerUpProductDetails->SetData(*product);
    if (!IsReady()) return SetCountdownTime(model->CollectTime());
    if (collectStateAnimator) collectStateAnimator->Play("Show");
    if (!collectCoinsText) return;
    collectCoinsText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(model->CoinsToCollect()));
  }

 private:
  bool IsReady() const { return model->CurrentState() == PeriodicBonusState::Collect; }

  Foundation::Sound audioCollectDown, audioCountdownDown;
  Ref<Animator> collectStateAnimator, collectProgressAnimator;
  Ref<SceneObject> collectStateContainer, countdownStateContainer, promotionStateContainer;
  Ref<Foundation::TextFieldWrapper> collectCoinsText;
  Ref<ProductDetails> powerUpProductDetails;  // more coins at once, for money
};
static const Registered<PeriodicBonusWidgetButton> registeredPeriodicBonusWidgetButton;

}  // namespace Vorq::Casino

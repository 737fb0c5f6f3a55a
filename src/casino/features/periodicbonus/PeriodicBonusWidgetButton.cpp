#include "PeriodicBonusModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

// Counts down to the coins, and fills up while they wait.
class PeriodicBonusWidgetButton : public CasinoWidgetButton {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields("audioCollectDown, audioCountdownDown", audioCollectDown.clip, audioCountdownDown.clip);
    fields(NAMED(collectStateAnimator, collectStateContainer, collectCoinsText, collectProgressAnimator,
                 countdownStateContainer, promotionStateContainer));
  }

  void SetModel(const Ref<IDataUpdateModel>& model) override {
    ClearModelReference();
    periodicBonusModel = model.As<PeriodicBonusModel>();
    if (periodicBonusModel) {
      periodicBonusModel->DataUpdateEvent.Add(this, &PeriodicBonusWidgetButton::ModelUpdateHandler);
    }
    ModelUpdateHandler();
  }
  void ClearModelReference() override {
    if (!periodicBonusModel) return;
    periodicBonusModel->DataUpdateEvent.Remove(this, &PeriodicBonusWidgetButton::ModelUpdateHandler);
    periodicBonusModel = nullptr;
  }

 protected:
  void OnEnabled() override {
    CasinoWidgetButton::OnEnabled();
    audioCollectDown.Load();
    audioCountdownDown.Load();
    ModelUpdateHandler();
  }
  void OnDisabled() override {
    CasinoWidgetButton::OnDisabled();
    audioCollectDown.Unload();
    audioCountdownDown.Unload();
  }
  void OnInputClick() override {
    if (periodicBonusModel) (IsReady() ? audioCollectDown : audioCountdownDown).Play();
    CasinoWidgetButton::OnInputClick();
  }

 private:
  bool IsReady() const { return periodicBonusModel->CurrentState() == PeriodicBonusState::Collect; }

  void ModelUpdateHandler() {
    if (!periodicBonusModel || !Running()) return;
    const int steps = periodicBonusModel->CollectCount();
    if (collectProgressAnimator) {
      collectProgressAnimator->Play(steps > 0 && steps <= 4 ? "State_" + std::to_string(steps) : "Empty");
    }
    if (collectStateContainer) collectStateContainer->SetActive(IsReady());
    if (countdownStateContainer) countdownStateContainer->SetActive(!IsReady());
    if (promotionStateContainer) promotionStateContainer->SetActive(periodicBonusModel->FrequentBonusPromoActive());
    if (!IsReady()) return SetCountdownTime(periodicBonusModel->CollectTime());
    if (collectStateAnimator) collectStateAnimator->Play("Show");
    if (!collectCoinsText) return;
    collectCoinsText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(periodicBonusModel->CoinsToCollect()));
  }

  Ref<PeriodicBonusModel> periodicBonusModel;
  Foundation::Sound audioCollectDown, audioCountdownDown;
  Ref<Animator> collectStateAnimator, collectProgressAnimator;
  Ref<SceneObject> collectStateContainer, countdownStateContainer, promotionStateContainer;
  Ref<Foundation::TextFieldWrapper> collectCoinsText;
};
static const Registered<PeriodicBonusWidgetButton> registeredPeriodicBonusWidgetButton;

}  // namespace Vorq::Casino

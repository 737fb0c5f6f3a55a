#include "casino/features/Feature.h"
#include "casino/views/BaseProgressBar.h"
#include "casino/widgets/CasinoWidgetButton.h"

namespace Vorq::Casino {

// Ticked off for today, or with the way that is left in its tooltip.
class MysteryBonusWidgetButton : public CasinoWidgetButton {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(completedCheckmark, activeStateContainer, completeStateContainer, activeStreakContainer,
                 noActiveStreakContainer, progressBar, progressBarText));
    fields(NAMED(currentMultiplierText, spinTargetText, nextMultiplierText));
  }

  void SetModel(const Ref<IDataUpdateModel>& model) override {
    ClearModelReference();
    mysteryBonusModel = model.As<IMysteryBonusModel>();
    if (mysteryBonusModel) {
      mysteryBonusModel->DataUpdateEvent.Add(this, &MysteryBonusWidgetButton::ModelUpdateHandler);
    }
    ModelUpdateHandler();
  }
  void ClearModelReference() override {
    if (!mysteryBonusModel) return;
    mysteryBonusModel->DataUpdateEvent.Remove(this, &MysteryBonusWidgetButton::ModelUpdateHandler);
    mysteryBonusModel = nullptr;
  }

  void ShowTooltip() override {
    if (!mysteryBonusModel) return;
    const IMysteryBonusModel& model = *mysteryBonusModel;
    const bool isComplete = model.CurrentState() == MysteryBonusState::Complete;
    Show(activeStateContainer, !isComplete);
    Show(completeStateContainer, isComplete);
    Show(activeStreakContainer, model.StreakActive());
    Show(noActiveStreakContainer, !model.StreakActive());
    Write(nextMultiplierText, std::to_string(model.MultiplierNext()));
    Write(spinTargetText, std::to_string(model.SpinTarget()));
    Write(currentMultiplierText, std::to_string(model.MultiplierCurrent()));
    Write(progressBarText, std::to_string(model.SpinCount()) + "/" + std::to_string(model.SpinTarget()));
    if (progressBar && !isComplete) {
      progressBar->SetProgressBar(static_cast<float>(model.SpinCount()) / static_cast<float>(model.SpinTarget()));
    }
    CasinoWidgetButton::ShowTooltip();
  }

 protected:
  void OnEnabled() override {
    CasinoWidgetButton::OnEnabled();
    ModelUpdateHandler();
  }

 private:
  using Texts = std::vector<Ref<PlaceholderText>>;

  static void Show(const Ref<SceneObject>& object, bool shown) {
    if (object) object->SetActive(shown);
  }
  static void Write(const Texts& texts, const std::string& value) {
    for (const auto& text : texts) {
      if (text) text->SetText(value);
    }
  }
  void ModelUpdateHandler() {
    if (!mysteryBonusModel) return;
    Show(completedCheckmark, mysteryBonusModel->CurrentState() == MysteryBonusState::Complete);
  }

  Ref<IMysteryBonusModel> mysteryBonusModel;
  Ref<SceneObject> completedCheckmark, activeStateContainer, completeStateContainer;
  Ref<SceneObject> activeStreakContainer, noActiveStreakContainer;
  Ref<BaseProgressBar> progressBar;
  Texts progressBarText, currentMultiplierText, spinTargetText, nextMultiplierText;
};
static const Registered<MysteryBonusWidgetButton> registeredMysteryBonusWidgetButton;

}  // namespace Vorq::Casino

#include "casino/features/Feature.h"
#include "casino/model/features/IMysteryBonusModel.h"
#include "casino/views/BaseProgressBar.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// Ticked off for today, or with the way that is left in its tooltip.
class MysteryBonusWidgetButton : public ModelWidget<CasinoWidgetButton, IMysteryBonusModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(completedCheckmark, activeStateContainer, completeStateContainer, activeStreakContainer,
                 noActiveStreakContainer, progressBar, progressBarText));
    fields(NAMED(currentMultiplierText, spinTargetText, nextMultiplierText));
  }

  void ShowTooltip() override {
    if (!model) return;
    const bool isComplete = model->CurrentState() == MysteryBonusState::Complete;
    Switch(activeStateContainer, !isComplete);
    Switch(completeStateContainer, isComplete);
    Switch(activeStreakContainer, model->StreakActive());
    Switch(noActiveStreakContainer, !model->StreakActive());
    Write(nextMultiplierText, std::to_string(model->MultiplierNext()));
    Write(spinTargetText, std::to_string(model->SpinTarget()));
    Write(currentMultiplierText, std::to_string(model->MultiplierCurrent()));
    Write(progressBarText, std::to_string(model->SpinCount()) + "/" + std::to_string(model->SpinTarget()));
    if (progressBar && !isComplete) {
      progressBar->SetProgressBar(static_cast<float>(model->SpinCount()) / static_cast<float>(model->SpinTarget()));
    }
    CasinoWidgetButton::ShowTooltip();
  }

 protected:
  void ModelUpdateHandler() override {
    Switch(completedCheckmark, model->CurrentState() == MysteryBonusState::Complete);
  }

 private:
  using Texts = std::vector<Ref<PlaceholderText>>;

  static void Write(const Texts& texts, const std::string& value) {
    for (const auto& text : texts) {
      if (text) text->SetText(value);
    }
  }

  Ref<SceneObject> completedCheckmark, activeStateContainer, completeStateContainer;
  Ref<SceneObject> activeStreakContainer, noActiveStreakContainer;
  Ref<BaseProgressBar> progressBar;
  Texts progressBarText, currentMultiplierText, spinTargetText, nextMultiplierText;
};
static const Registered<MysteryBonusWidgetButton> registeredMysteryBonusWidgetButton;

}  // namespace Vorq::Casino

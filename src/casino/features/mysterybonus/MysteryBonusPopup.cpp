#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IGiftingModel.h"
#include "casino/model/features/IMysteryBonusModel.h"
#include "casino/views/BaseProgressBar.h"

namespace Vorq::Casino {

// How far the player has come today, or what tomorrow brings, and whether one of another day waits for him.
class MysteryBonusProgressPopup : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(footerMaxMultiplierText, activesStateContainer, activeProgressBar, activeProgressBarText,
                 activeCurrentMultiplierText, activeNextMultiplierText, activeSpinTargetText));
    fields(NAMED(completeStateContainer, completeProgressText, completeNextMultiplierText, waitingContainer));
  }

  void SetModel(IMysteryBonusModel& model, bool isOneWaiting) {
    if (waitingContainer) waitingContainer->SetActive(isOneWaiting);
    const bool isComplete = model.CurrentState() == MysteryBonusState::Complete;
    if (isComplete) model.RemoveWidgetToolTipFromQueue();
    if (activesStateContainer) activesStateContainer->SetActive(!isComplete);
    if (completeStateContainer) completeStateContainer->SetActive(isComplete);
    const std::string progress = std::to_string(model.SpinCount()) + "/" + std::to_string(model.SpinTarget());
    for (const auto& text : {activeProgressBarText, completeProgressText}) {
      if (text) text->SetText(progress);
    }
    const auto write = [](const Ref<PlaceholderText>& text, int number) {
      if (text) text->SetText(std::to_string(number));
    };
    write(footerMaxMultiplierText, model.MultiplierMaximum());
    write(activeNextMultiplierText, model.MultiplierNext());
    write(completeNextMultiplierText, model.MultiplierNext());
    write(activeCurrentMultiplierText, model.MultiplierCurrent());
    write(activeSpinTargetText, model.SpinTarget());
    if (isComplete || !activeProgressBar) return;
    activeProgressBar->SetProgressBar(static_cast<float>(model.SpinCount()) / static_cast<float>(model.SpinTarget()));
  }

 private:
  Ref<PlaceholderText> footerMaxMultiplierText;
  Ref<SceneObject> activesStateContainer;
  Ref<BaseProgressBar> activeProgressBar;
  Ref<Foundation::TextFieldWrapper> activeProgressBarText;
  Ref<PlaceholderText> activeCurrentMultiplierText, activeNextMultiplierText, activeSpinTargetText;
  Ref<SceneObject> completeStateContainer;
  Ref<Foundation::TextFieldWrapper> completeProgressText;
  Ref<PlaceholderText> completeNextMultiplierText;
  Ref<SceneObject> waitingContainer;
};
static const Registered<MysteryBonusProgressPopup> registeredMysteryBonusProgressPopup;

// What the player has won lies among the gifts.
class MysteryBonusPopupController : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& popup) override {
    if (const auto progress = dynamic_cast<MysteryBonusProgressPopup*>(&popup)) {
      const auto casino = ICasinoModel::Instance();
      progress->SetModel(*casino->MysteryBonusModel(), casino->GiftingModel()->HasMysteryBonus());
    }
  }
  void CTAClickHandler(PopupCTAComponent& popup) override {
    Queue(MakeCounted<TriggerGiftingPopupEvent>(GiftingPopupTab::CollectGifts));
    popup.Hide();
  }
};
static const PopupControllerFor<MysteryBonusPopupController> popup(PopupLayerComponentType::DailyMysteryProgress);

}  // namespace Vorq::Casino

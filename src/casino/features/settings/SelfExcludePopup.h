#pragma once

#include "casino/popups/PopupComponent.h"

namespace Vorq::Casino {

// A player who wants to stay away chooses for how long: first what it means, then the time, then once more whether he
// is sure.
class SelfExcludePopup final : public PopupComponent {
 public:
  using Durations = std::vector<std::pair<std::string, std::int64_t>>;  // their names, and milliseconds

  void Describe(Fields& fields) override;
  void SetExclusionDurations(const Durations& durations);

  Event<std::int64_t> SelfExcludeDurationSelectedEvent;

 protected:
  void OnCreated() override;

 private:
  void ProceedClickHandler(Foundation::IAnalyticButton&);
  void Choose(size_t duration);
  void ConfirmClickHandler(Foundation::IAnalyticButton&);

  Ref<Animator> stateAnimator;  // with "Page2" and "Page3"
  Ref<Foundation::AnalyticButton> proceedButton, confirmButton;
  Ref<SceneObject> exclusionButton;  // the template of one
  Ref<SceneObject> exclusionButtonContainer;
  Ref<PlaceholderText> exclusionSelectionText;
  Durations exclusionDurations;
  size_t selectedDuration = 0;
  bool isChoosing = false;
};

}  // namespace Vorq::Casino

/*
 * Leads a player through three pages to a self-exclusion. Proceed opens the choice, a duration
 * button records its index and moves on, and confirm raises the event with the milliseconds at
 * that index. The duration buttons are copies of one template, made from the list given to
 * SetExclusionDurations.
 */
#include "SelfExcludePopup.h"

namespace Vorq::Casino {

static const Registered<SelfExcludePopup> registeredSelfExcludePopup;

void SelfExcludePopup::Describe(Fields& fields) {
  PopupComponent::Describe(fields);
  fields(NAMED(stateAnimator, proceedButton, confirmButton, exclusionButton, exclusionButtonContainer,
               exclusionSelectionText));
}

void SelfExcludePopup::OnCreated() {
  PopupComponent::OnCreated();
  proceedButton->ClickEvent.Add(this, &SelfExcludePopup::ProceedClickHandler);
  confirmButton->ClickEvent.Add(this, &SelfExcludePopup::ConfirmClickHandler);
}

void SelfExcludePopup::SetExclusionDurations(const Durations& durations) {
  // Starts after the durations already held, so the same list given again adds no buttons. With
  // three held and five given, it makes those with index 3 and 4.
  for (size_t i = exclusionDurations.size(); i < durations.size(); ++i) {
    SceneObject& button = exclusionButton->Copy(*exclusionButtonContainer);
    button.SetActive(true);
    if (auto* const name = button.GetBelow<PlaceholderText>(true)) name->SetText(durations[i].first);
    const Ref<Foundation::AnalyticButton> click = button.Get<Foundation::AnalyticButton>();
    click->ClickEvent.Add({this, [this, i](Foundation::IAnalyticButton&) { Choose(i); }});
  }
  exclusionDurations = durations;
}

void SelfExcludePopup::ProceedClickHandler(Foundation::IAnalyticButton&) {
  isChoosing = true;
  stateAnimator->Play("Page2");
}

// Once: the page is on its way out.
void SelfExcludePopup::Choose(size_t duration) {
  if (!std::exchange(isChoosing, false)) return;
  selectedDuration = duration;
  if (exclusionSelectionText) exclusionSelectionText->SetText(exclusionDurations[duration].first);
  stateAnimator->Play("Page3");
}

void SelfExcludePopup::ConfirmClickHandler(Foundation::IAnalyticButton&) {
  // selectedDuration starts at 0, so with an empty list this test keeps confirm from reading past
  // the end.
  if (selectedDuration < exclusionDurations.size())
    SelfExcludeDurationSelectedEvent(exclusionDurations[selectedDuration].second);
}

}  // namespace Vorq::Casino

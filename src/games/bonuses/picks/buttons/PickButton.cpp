/*
 * A touch on the collider flips the picked flag, tells the listeners, then plays a selection or
 * deselection flow whose end is told by a second event. The variant with flows adds a delay for
 * each of these moments and for opening, closing and resetting. A container gives its buttons
 * their indices and raises their events as its own, so a bonus listens in one place.
 */
#include "PickButton.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<PickButton> registeredPickButton;
static const Registered<PickButtonPresentation> registeredPickButtonPresentation;
static const Registered<PickButtonContainer> registeredPickButtonContainer;

void PickButton::Describe(Fields& fields) { fields(NAMED(allowDeselect, pickIndex, collider)); }

// Says nothing of the picked flag: a picked button that allows deselection still counts as
// enabled.
bool PickButton::Enabled() const {
  const Ref<Collider2D> area = Collider();
  return Owner().ActiveInScene() && area && area->SwitchedOn();
}

void PickButton::Enable(bool enable) {
  // A picked button that can't be deselected stays closed even when asked to open.
  if (const Ref<Collider2D> area = Collider()) area->SwitchOn(enable && (!picked || allowDeselect));
}

void PickButton::Cleanup() {
  picked = false;
  Enable(false);
}

// Two touches in one frame may both reach it.
void PickButton::OnColliderClick() {
  // With allowDeselect, a second touch gets through here and takes back the pick of the first.
  if (!GameLoadUtility::GameHasControl() || !Enabled() || (picked && !allowDeselect)) return;
  picked = !picked;
  if (picked) {
    OnPickSelected(*this);
    // A listener may have called SetPicked(false) during the event. Such a refused pick plays no
    // flow and reports no completion.
    if (picked) PerformSelectionFlow();
  } else {
    OnPickDeSelected(*this);
    PerformDeSelectionFlow();
  }
}

// With flows

void PickButtonPresentation::Describe(Fields& fields) {
  PickButton::Describe(fields);
  fields(NAMED(enabledFlow, disableFlow, idleFlow, idleCleanupFlow, selectedFlow, deselectedFlow, resetFlow,
               powerhitSelectedFlow, unpickedRevealFlow));
}

void PickButtonPresentation::Enable(bool enable) {
  const bool before = Enabled();
  PickButton::Enable(enable);
  // Compares real states, not requests, so opening twice plays enabledFlow once. In an inactive
  // object both readings are false and no flow plays, though the collider is switched.
  if (Enabled() != before) (before ? disableFlow : enabledFlow)->PerformDelayAction({});
}

void PickButtonPresentation::Cleanup() {
  // This reaches the overridden Enable, so an open button starts disableFlow before resetFlow.
  PickButton::Cleanup();
  resetFlow->PerformDelayAction({});
}

void PickButtonPresentation::PerformSelectionFlow() {
  selectedFlow->PerformDelayAction({this, &PickButtonPresentation::SelectionShown});
}

void PickButtonPresentation::PerformDeSelectionFlow() {
  deselectedFlow->PerformDelayAction({this, &PickButtonPresentation::DeselectionShown});
}

void PickButtonPresentation::PlayUnpickedRevealFlow() {
  unpickedRevealFlow->PerformDelayAction({this, &PickButtonPresentation::RevealShown});
}

// Several buttons

IPickButtonContainer::Buttons IPickButtonContainer::With(bool picked) const {
  Buttons found;
  std::copy_if(PickButtons().begin(), PickButtons().end(), std::back_inserter(found),
               [&](const auto& button) { return button && button->Picked() == picked; });
  return found;
}

// If two buttons share an index, the first in the list is returned.
Ref<IPickButton> IPickButtonContainer::Item(int pickIndex) const {
  for (const Ref<IPickButton>& button : PickButtons()) {
    if (button && button->PickIndex() == pickIndex) return button;
  }
  return {};
}

void IPickButtonContainer::EnableAll(bool enable) {
  TellEach(PickButtons(), "Enable", [&](IPickButton& button) { button.Enable(enable); });
}

void PickButtonContainerBase::Hear(IPickButton& button) {
  // Removing first keeps a button that is heard twice from having its events passed on twice.
  HearNoMore(button);
  button.OnPickSelected.Add(this, &PickButtonContainerBase::PickSelected);
  button.OnPickDeSelected.Add(this, &PickButtonContainerBase::PickDeSelected);
  button.OnPickSelectedFlowComplete.Add(this, &PickButtonContainerBase::PickSelectedFlowComplete);
  button.OnPickDeselectedFlowComplete.Add(this, &PickButtonContainerBase::PickDeselectedFlowComplete);
}

void PickButtonContainerBase::HearNoMore(IPickButton& button) {
  button.OnPickSelected.Remove(this, &PickButtonContainerBase::PickSelected);
  button.OnPickDeSelected.Remove(this, &PickButtonContainerBase::PickDeSelected);
  button.OnPickSelectedFlowComplete.Remove(this, &PickButtonContainerBase::PickSelectedFlowComplete);
  button.OnPickDeselectedFlowComplete.Remove(this, &PickButtonContainerBase::PickDeselectedFlowComplete);
}

void PickButtonContainer::OnCreated() {
  GivePlaces();
  for (const Ref<IPickButton>& button : pickButtons) {
    if (button) Hear(*button);
  }
}

// Whoever comes back has picked some already, and they are looked for while the container is still hidden.
const IPickButtonContainer::Buttons& PickButtonContainer::PickButtons() const {
  if (!havePlaces) GivePlaces();
  return pickButtons;
}

void PickButtonContainer::GivePlaces() const {
  // An empty list doesn't count as done, so buttons listed later still get their places.
  havePlaces = !pickButtons.empty();
  for (size_t place = 0; place < pickButtons.size(); ++place) {
    const auto button = pickButtons[place].As<PickButton>();
    // Indices set beforehand stay, and empty entries use up a place: -1, 5, -1 become 0, 5, 2.
    if (button && button->pickIndex < 0) button->pickIndex = int(place);
  }
}

void PickButtonContainer::CleanupAll() {
  TellEach(pickButtons, "Cleanup", [](IPickButton& button) { button.Cleanup(); });
}

}  // namespace Games::Shared

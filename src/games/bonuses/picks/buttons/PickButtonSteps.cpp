/*
 * These steps let a flow open or close a bonus's buttons, forget their picks, or reveal the missed
 * ones at a steady pace. They reach the buttons through the container, and without one they change
 * nothing.
 */
#include "PickButtonSteps.h"

#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedPickButtonEnabler> registeredDelayedPickButtonEnabler;
static const Registered<ClearPickedFlagDelay> registeredClearPickedFlagDelay;
static const Registered<DelayedRevealUnpicked> registeredDelayedRevealUnpicked;

void DelayedPickButtonEnabler::Perform() {
  // The work is done either here or in Rest, depending on performInInterrupt, but not in both.
  if (!performInInterrupt) EnableButtons();
  Finish();
}

void DelayedPickButtonEnabler::Rest() {
  if (performInInterrupt) EnableButtons();
}

void DelayedPickButtonEnabler::EnableButtons() {
  if (!pickButtons) return;
  if (handledButtons == ButtonTypes::All) return pickButtons->EnableAll(enable);
  const bool picked = handledButtons == ButtonTypes::Picked;
  TellEach(picked ? pickButtons->PickedButtons() : pickButtons->AvailablePickButtons(), "Enable",
           [&](IPickButton& button) { button.Enable(enable); });
}

void ClearPickedFlagDelay::Perform() {
  ClearPickedFlags();
  Finish();
}

void ClearPickedFlagDelay::ClearPickedFlags() {
  if (!pickButtonContainer) return;
  for (const Ref<IPickButton>& button : pickButtonContainer->PickButtons()) {
    // Sets only the flag: no deselection event is raised here, and opening the buttons is left to
    // another step.
    if (button) button->SetPicked(false);
  }
}

void DelayedRevealUnpicked::Perform() {
  if (!pickButtonContainer) return Finish();
  // Ends a reveal still under way, so that two don't run side by side.
  StopRoutines();
  StartRoutine(Reveal());
}

Routine DelayedRevealUnpicked::Reveal() {
  // The list is taken once, so picks made during the reveal don't change it.
  const IPickButtonContainer::Buttons missed = pickButtonContainer->AvailablePickButtons();
  for (const Ref<IPickButton>& button : missed) {
    if (button) button->PlayUnpickedRevealFlow();
    co_await Seconds(timeBetweenReveals);
  }
  // Three missed buttons at the default times take 3 x 0.1 + 1.2 = 1.5 seconds. With none missed,
  // the step finishes at once.
  if (!missed.empty()) co_await Seconds(lookTime);
  Finish();
}

}  // namespace Games::Shared

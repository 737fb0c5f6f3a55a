/*
 * Lends a button to a running sequence so that a press can cut it short. PerformDelayAction takes
 * the button and remembers whether it was enabled; a press or InterruptReset gives it back through
 * ClearSlamButton. The flag slamButtonSetup pairs the two, so neither happens twice in a row. The
 * pre-spin variant changes just the state that is restored, depending on whether a symbol window
 * arrived meanwhile.
 */
#include "ButtonSlammableDelayController.h"

namespace Games::Shared {

static const Registered<ButtonSlammableDelayController> registeredButtonSlammableDelayController;
static const Registered<PreSpinButtonSlammableDelay> registeredPreSpinButtonSlammableDelay;

void ButtonSlammableDelayController::Describe(Fields& fields) {
  SlammableDelayController::Describe(fields);
  fields(NAMED(dashButtonController, customButton, enableButtonOnDelayStart, resetButtonEnabledOnInterrupt,
               clearGraphicOnRelease));
}

void ButtonSlammableDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  Initialize();
  EnableSlamButton();
  SlammableDelayController::PerformDelayAction(delayFinished);
}

void ButtonSlammableDelayController::EnableSlamButton() {
  // A second start without a release in between must not save the state again, for it would then
  // remember what this class has set itself. The dash button takes precedence over the custom one.
  if (!std::exchange(slamButtonSetup, true)) {
    if (dashButtonController) {
      controlWasEnabled = dashButtonController->Enabled();
      dashButtonController->ButtonPressedEvent.AddUnique(this, &ButtonSlammableDelayController::ButtonPressed);
      dashButtonController->TakeControl(enableButtonOnDelayStart);
    } else if (customButton) {
      controlWasEnabled = customButton->SwitchedOn();
      customButton->ButtonPressed.AddUnique(this, &ButtonSlammableDelayController::ButtonPressed);
    }
  }
  slamEnabled = enableButtonOnDelayStart;
  EnableButton(enableButtonOnDelayStart);
}

void ButtonSlammableDelayController::EnableButton(bool enable) {
  if (dashButtonController) {
    dashButtonController->Enable(enable);
  } else if (customButton) {
    customButton->SwitchOn(enable);
  }
}

void ButtonSlammableDelayController::EnableSlam() {
  // A late call must not switch on a button that no sequence holds any more.
  if (!SequenceRunning()) return;
  slamEnabled = true;
  EnableButton(true);
}

void ButtonSlammableDelayController::ButtonPressed() {
  // Released before the slam, so whatever the slam sets off can take the button anew without this
  // sequence still holding it.
  if (SequenceRunning()) ClearSlamButton();
  Slam();
}

void ButtonSlammableDelayController::ClearSlamButton() {
  // A press and the InterruptReset after it may both come here; the second finds nothing to give
  // back.
  if (!std::exchange(slamButtonSetup, false)) return;
  slamEnabled = false;
  // Done while the button is still under control, and before controlWasEnabled is cleared below.
  if (resetButtonEnabledOnInterrupt) EnableButton(controlWasEnabled);
  if (dashButtonController) {
    dashButtonController->ButtonPressedEvent.Remove(this, &ButtonSlammableDelayController::ButtonPressed);
    dashButtonController->ReleaseControl();
    if (!clearGraphicOnRelease) dashButtonController->ReskinButton();
  } else if (customButton) {
    customButton->ButtonPressed.Remove(this, &ButtonSlammableDelayController::ButtonPressed);
  }
  controlWasEnabled = false;
}

void ButtonSlammableDelayController::InterruptReset(bool callDelayFinished) {
  ClearSlamButton();
  SlammableDelayController::InterruptReset(callDelayFinished);
}

void PreSpinButtonSlammableDelay::Describe(Fields& fields) {
  ButtonSlammableDelayController::Describe(fields);
  fields(NAMED(symbolWindowForwarder));
}

void PreSpinButtonSlammableDelay::OnCreated() {
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &PreSpinButtonSlammableDelay::SymbolWindowChanged);
  }
  ButtonSlammableDelayController::OnCreated();
}

void PreSpinButtonSlammableDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  // Cleared before the button is taken, so a window from an earlier spin doesn't count for this
  // one.
  receivedSpinResult = false;
  ButtonSlammableDelayController::PerformDelayAction(delayFinished);
}

void PreSpinButtonSlammableDelay::ClearSlamButton() {
  // A button that was off before is restored as on once the result is there; one that was on stays
  // on either way. It takes effect through the base, if resetButtonEnabledOnInterrupt is set.
  controlWasEnabled |= receivedSpinResult;
  ButtonSlammableDelayController::ClearSlamButton();
}

}  // namespace Games::Shared

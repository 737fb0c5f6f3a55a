/*
 * Lets the player's input end steps of a flow, either by replacing a running step with another or
 * by ending a wait. Perform subscribes to a detector or button, and Rest unsubscribes and gives it
 * back. Saved states and flags mark what a step has taken, so that giving back twice does no harm.
 * The smaller steps switch a detector, restore a button's look, or start a step on a press.
 */
#include "InputSteps.h"

namespace Games::Shared {

static const Registered<InputSlammableDelayElement> registeredInputSlammableDelayElement;
static const Registered<PreInterruptSlammableDelayElement> registeredPreInterruptSlammableDelayElement;
static const Registered<DelayedWaitForInputDetector> registeredDelayedWaitForInputDetector;
static const Registered<DelayedWaitForInput> registeredDelayedWaitForInput;
static const Registered<DelayedEnableSlamInputDetector> registeredDelayedEnableSlamInputDetector;
static const Registered<DelayedSkinButton> registeredDelayedSkinButton;
static const Registered<OnButtonPressedDelay> registeredOnButtonPressedDelay;

// Cut short

void InputSlammableDelayElement::Describe(Fields& fields) {
  fields(NAMED(slamInputDetector, delayElement, slamDelayElement, enableInputOnPerform, enableInputCondition,
               initializeInputCondition, enableInputOnInitializeCondition));
}

void InputSlammableDelayElement::Perform() {
  if (slamInputDetector) {
    // Three outcomes follow. Input that is allowed and counts is attached and enabled; input that
    // is merely allowed is attached but not enabled here; input that is not allowed waits for its
    // condition to change.
    const bool isAllowed = initializeInputCondition.Passes();
    const bool counts = isAllowed && enableInputOnPerform && enableInputCondition.Passes();
    if (isAllowed) Attach(counts);
    if (!isAllowed) {
      initializeInputCondition->ConditionChangedEvent.AddUnique(
          this, &InputSlammableDelayElement::InitializeConditionChangedHandler);
    }
    // A condition that let the input count at the start is not watched, so its later failing
    // doesn't switch the detector off.
    if (!counts && enableInputCondition) {
      enableInputCondition->ConditionChangedEvent.AddUnique(this,
                                                            &InputSlammableDelayElement::EnableConditionChangedHandler);
    }
  }
  // Started last, so the input is already being heard when the element begins.
  Play(delayElement);
}

void InputSlammableDelayElement::Attach(bool enable) {
  attached = true;
  slamInputDetector->Initialize();
  // AddUnique matters because the initialize condition may pass more than once during one run.
  slamInputDetector->SlamInputReceived.AddUnique(this, &InputSlammableDelayElement::SlamHandler);
  if (enable) slamInputDetector->Enable(true);
}

void InputSlammableDelayElement::InitializeConditionChangedHandler(bool passes) {
  if (!passes || !slamInputDetector) return;
  Attach(false);
  slamInputDetector->Enable(enableInputOnInitializeCondition && enableInputCondition.Passes());
}

void InputSlammableDelayElement::EnableConditionChangedHandler(bool passes) {
  if (passes && slamInputDetector) slamInputDetector->Enable(true);
}

// Others may wait for the same input.
void InputSlammableDelayElement::Detach() {
  // The flag is cleared first, so a slam followed by Rest cleans the detector up once. A second
  // Cleanup could take the input from another step that has begun to use it.
  if (!std::exchange(attached, false) || !slamInputDetector) return;
  slamInputDetector->SlamInputReceived.Remove(this, &InputSlammableDelayElement::SlamHandler);
  slamInputDetector->Cleanup();
}

void InputSlammableDelayElement::Play(const DelayObject& step) {
  // Stored before the step runs. A step that is over at once calls StepFinishedHandler from inside
  // the next call, and storing it afterwards would leave a finished step as the current one.
  currentPerformingDelay = step;
  step->PerformDelayAction({this, &InputSlammableDelayElement::StepFinishedHandler});
}

void InputSlammableDelayElement::StepFinishedHandler(IDelayElement&) {
  // Emptied before Finish, so a following InterruptCurrentStep has no finished step to interrupt.
  currentPerformingDelay = {};
  Finish();
}

void InputSlammableDelayElement::InterruptCurrentStep() {
  // With false the interrupted step doesn't report back, so cutting it short does not finish this
  // one.
  if (const DelayObject step = std::exchange(currentPerformingDelay, {})) step->InterruptReset(false);
}

void InputSlammableDelayElement::OnSlamInputReceived() {
  // Detaching comes first, so a second tap can't start the slam element again. This step then
  // finishes when the slam element does.
  Detach();
  InterruptCurrentStep();
  Play(slamDelayElement);
}

void InputSlammableDelayElement::Rest() {
  InterruptCurrentStep();
  Detach();
  // The conditions outlive this run; a handler left behind would attach or enable the detector
  // after the step is over.
  if (initializeInputCondition) {
    initializeInputCondition->ConditionChangedEvent.Remove(
        this, &InputSlammableDelayElement::InitializeConditionChangedHandler);
  }
  if (enableInputCondition) {
    enableInputCondition->ConditionChangedEvent.Remove(this,
                                                       &InputSlammableDelayElement::EnableConditionChangedHandler);
  }
}

void PreInterruptSlammableDelayElement::Describe(Fields& fields) {
  InputSlammableDelayElement::Describe(fields);
  fields(NAMED(slamDelayPreInterrupt));
}

void PreInterruptSlammableDelayElement::OnSlamInputReceived() {
  // Runs with an empty callback and is not kept as the current step, so nobody waits for it and
  // neither the slam nor Rest interrupts it.
  slamDelayPreInterrupt->PerformDelayAction({});
  InputSlammableDelayElement::OnSlamInputReceived();
}

// Waiting

void DelayedWaitForInputDetector::Perform() {
  // Without a detector nothing could end the wait.
  if (!inputDetector) return Finish();
  inputDetector->SlamInputReceived.AddUnique(this, &DelayedWaitForInputDetector::InputHandler);
  if (!handleInputEnabled) return;
  inputDetector->Initialize();
  inputDetector->Enable(true);
}

void DelayedWaitForInputDetector::Rest() {
  if (!inputDetector) return;
  if (handleInputEnabled) inputDetector->Enable(false);
  inputDetector->Cleanup();
  inputDetector->SlamInputReceived.Remove(this, &DelayedWaitForInputDetector::InputHandler);
}

void DelayedWaitForInput::Describe(Fields& fields) {
  fields(NAMED(targetButton, useBothButtons, maxWaitTime, dashButtonController));
}

void DelayedWaitForInput::Perform() {
  // With no button and no time limit the step would wait for ever, so it is over at once.
  if (!targetButton && !dashButtonController && maxWaitTime <= 0) return Finish();
  if (targetButton) {
    // Saved once per wait. Performing again before Rest would otherwise save the state that the
    // next line sets.
    if (!buttonPreviousState) buttonPreviousState = targetButton->SwitchedOn();
    targetButton->SwitchOn(true);
    targetButton->ButtonPressed.AddUnique(this, &DelayedWaitForInput::TargetButtonHandler);
  }
  // With a target button and useBothButtons off, the dash button is left alone; its saved state
  // stays empty, and Rest passes it over too.
  if (dashButtonController && (!targetButton || useBothButtons)) {
    if (!casinoButtonPreviousState) casinoButtonPreviousState = dashButtonController->Enabled();
    dashButtonController->ButtonPressedEvent.AddUnique(this, &DelayedWaitForInput::DashButtonHandler);
    dashButtonController->TakeControl(true);
  }
  // Performing again starts the time afresh; an older timer would end the new wait too early.
  StopRoutines();
  if (maxWaitTime > 0) StartRoutine(InterruptAfterMaxWaitTime());
}

Routine DelayedWaitForInput::InterruptAfterMaxWaitTime() {
  co_await Seconds(maxWaitTime);
  Finish();
}

void DelayedWaitForInput::Rest() {
  StopRoutines();
  // The saved state also tells whether the button was taken, and taking it out here makes a
  // repeated Rest harmless.
  if (const auto wasOn = std::exchange(buttonPreviousState, std::nullopt); wasOn && targetButton) {
    targetButton->ButtonPressed.Remove(this, &DelayedWaitForInput::TargetButtonHandler);
    targetButton->SwitchOn(*wasOn);
  }
  if (const auto wasOn = std::exchange(casinoButtonPreviousState, std::nullopt); wasOn && dashButtonController) {
    dashButtonController->ButtonPressedEvent.Remove(this, &DelayedWaitForInput::DashButtonHandler);
    dashButtonController->Enable(*wasOn);
    dashButtonController->ReleaseControl();  // last, for it takes the game's look off the button
  }
}

// Detectors and buttons

void DelayedEnableSlamInputDetector::Apply() const {
  if (slamInputDetector) slamInputDetector->Enable(enable);
}

void DelayedEnableSlamInputDetector::Perform() {
  // With performInterrupt the switching is left to Rest, so that it also happens when the step is
  // cut short.
  if (!performInterrupt) Apply();
  Finish();
}

void DelayedEnableSlamInputDetector::Rest() {
  if (performInterrupt) Apply();
}

void DelayedSkinButton::Perform() {
  if (texturedDashButtonController) texturedDashButtonController->ReskinButton();
  Finish();
}

void DelayedSkinButton::Cleanup() {
  if (texturedDashButtonController) texturedDashButtonController->ClearSkin();
}

void OnButtonPressedDelay::OnCreated() {
  // Subscribes once for the buttons listed at creation; empty entries are passed over.
  for (const auto& button : buttons) {
    if (button) button->ButtonPressed.Add(this, &OnButtonPressedDelay::ButtonPressedHandler);
  }
}

}  // namespace Games::Shared

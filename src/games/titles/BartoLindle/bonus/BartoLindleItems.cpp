/*
 * Switches the looks of a thing on the shelf: a clip for its state, a stroke that blinks while it
 * waits, and another object while it is pressed. Blinking and pressing share the stroke, so
 * HighlightPick notes the wanted state and OnColliderUp applies it.
 */
#include "BartoLindleItems.h"

namespace Games::BartoLindle {

static const Registered<BartoLindlePickButtonPresentation> registeredBartoLindlePickButtonPresentation;
static const Registered<DelayedBartoLindleButtonPresentation> registeredDelayedBartoLindleButtonPresentation;

void BartoLindlePickButtonPresentation::Describe(Fields& fields) {
  fields(NAMED(animationComponent, resetAnimation, dimAnimation, pickedAnimation, highlightStrokeObject,
               mouseDownObject, idleFlashDuration));
}

void BartoLindlePickButtonPresentation::OnColliderDown() {
  isMouseDown = true;
  // Not done through HighlightPick, which would overwrite the state to return to.
  if (highlightStrokeObject) highlightStrokeObject->SetActive(false);
  if (mouseDownObject) mouseDownObject->SetActive(true);
}

void BartoLindlePickButtonPresentation::OnColliderUp() {
  // Cleared first, or HighlightPick would only note the state and not show it.
  isMouseDown = false;
  HighlightPick(highlightOnMouseUp);
  if (mouseDownObject) mouseDownObject->SetActive(false);
}

void BartoLindlePickButtonPresentation::HighlightPick(bool highlight) {
  highlightOnMouseUp = highlight;
  if (!isMouseDown && highlightStrokeObject) highlightStrokeObject->SetActive(highlight);
}

void BartoLindlePickButtonPresentation::OnDisabled() {
  playingIdle = isMouseDown = false;
  HighlightPick(false);
  if (mouseDownObject) mouseDownObject->SetActive(false);
}

void BartoLindlePickButtonPresentation::Take(const Ref<Clip>& clip) {
  PlayAnimation(clip);
  HighlightPick(false);
}

void BartoLindlePickButtonPresentation::PlayAnimation(const Ref<Clip>& clip) {
  if (animationComponent && clip && animationComponent->Owner().ActiveInScene()) animationComponent->Play(clip->name);
}

void BartoLindlePickButtonPresentation::PlayIdle() {
  // A second call doesn't start a second blinking. If the routine didn't start, the next call
  // tries again.
  if (!playingIdle) playingIdle = bool(StartRoutine(Blink()));
}

Routine BartoLindlePickButtonPresentation::Blink() {
  for (bool isOn = true;; isOn = !isOn) {
    HighlightPick(isOn);
    co_await Seconds(idleFlashDuration);
  }
}

void BartoLindlePickButtonPresentation::StopIdle() {
  StopRoutines();
  playingIdle = false;
  HighlightPick(false);
}

void DelayedBartoLindleButtonPresentation::Rest() {
  if (flowType == DelayType::Idle) return button->PlayIdle();
  // Blinking has to end before the new look, or it would light the stroke again.
  button->StopIdle();
  if (flowType == DelayType::Reset) button->ResetSprite();
  if (flowType == DelayType::Dim) button->SetDim();
  if (flowType == DelayType::Picked) button->SetPickedSprite();
}

}  // namespace Games::BartoLindle

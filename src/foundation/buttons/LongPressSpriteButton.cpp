/*
 * Times a press frame by frame and raises LongPressEvent once it reaches the threshold.
 * OnPointerDown restarts the count, Update adds to it while the button is enabled and down, and
 * OnPointerClick reads the flag that Update set, so that one press does not count as both.
 */
#include "LongPressSpriteButton.h"

namespace Foundation {

static const Registered<LongPressSpriteButton> registeredLongPressSpriteButton;

void LongPressSpriteButton::Describe(Fields& fields) {
  SpriteButton::Describe(fields);
  fields("SuppressClickEvent", suppressClickEvent);
  fields("PressThreshold", pressThreshold);
}

void LongPressSpriteButton::OnPointerDown(const PointerEvent& event) {
  SpriteButton::OnPointerDown(event);
  currentPressDuration = 0;
  wasLongPress = pressThreshold <= 0;
}

void LongPressSpriteButton::Update() {
  if (!enabledState || !downState || !currentPressDuration || wasLongPress) return;
  *currentPressDuration += Clock::FrameTime();
  if (*currentPressDuration < pressThreshold) return;
  // Set before the event, so that a press raises it once.
  wasLongPress = true;
  LongPressEvent(*this);
}

// A long press is no click.
void LongPressSpriteButton::OnPointerClick(const PointerEvent& event) {
  if (!suppressClickEvent && !wasLongPress) SpriteButton::OnPointerClick(event);
}

}  // namespace Foundation

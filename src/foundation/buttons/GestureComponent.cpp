/*
 * Recognises taps, holds, swipes and two-finger gestures from pointer events and reports them
 * through Fire. isTap is true while a touch can still be a one-finger gesture; a second dragging
 * finger ends that. One-finger swipes are decided in OnPointerUp, two-finger gestures in
 * OnEndDrag, and taps and holds in Update, as they depend on time. Reset forgets the counted taps
 * and the dragging fingers, but leaves isTap, isClicked and pointersDown as they are.
 */
#include "GestureComponent.h"

namespace Foundation {

using enum GestureType;

static const Registered<GestureComponent> registeredGestureComponent;

void GestureComponent::Describe(Fields& fields) {
  fields("EnablePinch", Setting(Pinch));
  fields("EnableSpread", Setting(Spread));
  fields("EnableDoubleSwipeDown", Setting(DoubleSwipeDown));
  fields("EnableDoubleSwipeLeft", Setting(DoubleSwipeLeft));
  fields("EnableDoubleSwipeRight", Setting(DoubleSwipeRight));
  fields("EnableDoubleSwipeUp", Setting(DoubleSwipeUp));
  fields("EnableSwipeDown", Setting(SwipeDown));
  fields("EnableSwipeLeft", Setting(SwipeLeft));
  fields("EnableSwipeRight", Setting(SwipeRight));
  fields("EnableSwipeUp", Setting(SwipeUp));
  fields("EnableTap", Setting(GestureType::Tap));
  fields("EnableDoubleTaps", Setting(DoubleTap));
  fields("EnableTapAndHold", Setting(TapAndHold));
  fields("MinimumPinchThreshold", minimumPinchThreshold);
  fields("MinimumSwipeThreshold", minimumSwipeThreshold);
  fields("MaximumTapThreshold", maximumTapThreshold);
  fields("MinimumTapAndHoldThreshold", minimumTapAndHoldThreshold);
}

void GestureComponent::Switch(const std::vector<GestureType>& types, bool on) {
  for (const GestureType type : types) isOff[static_cast<size_t>(type)] = !on;
}

bool GestureComponent::IsOn(GestureType type) const {
  const auto index = static_cast<size_t>(type);
  // A type has to be allowed twice: by its described setting and by Switch, which leaves that
  // setting untouched.
  return !isOff[index] && settings[index] != GestureEnableState::Disabled;
}

bool GestureComponent::Fire(GestureType type) {
  if (!IsOn(type)) return false;
  if (type == GestureType::Tap) Tap(lastClick);
  Gesture(type);
  return true;
}

void GestureComponent::Reset() {
  draggingFingers.clear();
  isGesturing = false;
  startTap.reset();
  tapCounter = 0;
}

// The fingers that are down may be lifted without a word.
void GestureComponent::OnDisabled() {
  pointersDown.clear();
  isTap = false;
  Reset();
}

void GestureComponent::OnPointerDown(const PointerEvent& event) {
  isGesturing = isTap = true;
  isClicked = false;
  std::erase(pointersDown, event.id);
  pointersDown.push_back(event.id);
  ++tapCounter;
  lastPosition = event.position;
  if (!startTap) startTap = Clock::RealNow();
}

void GestureComponent::OnPointerClick(const PointerEvent& event) {
  lastClick = event;
  isClicked = true;
}

std::optional<GestureType> GestureComponent::SwipeFrom(GestureType first, glm::vec2 movement) const {
  const glm::vec2 distance = glm::abs(movement);
  // Equal distances, as with no movement at all, have no main direction and give no swipe.
  if (distance.x == distance.y || std::max(distance.x, distance.y) < minimumSwipeThreshold) return std::nullopt;
  // Needs GestureType to list down, left, right and up in this order, beginning with first. A
  // movement of (-80, 30) is mainly horizontal and negative, so it gives 1, the swipe to the left.
  const int direction = distance.x > distance.y ? (movement.x < 0 ? 1 : 2) : (movement.y < 0 ? 0 : 3);
  return static_cast<GestureType>(static_cast<int>(first) + direction);
}

void GestureComponent::OnPointerUp(const PointerEvent& event) {
  std::erase(pointersDown, event.id);
  const auto swipe = isTap ? SwipeFrom(SwipeDown, event.position - lastPosition) : std::nullopt;
  if (swipe) Fire(*swipe);
  // A touch that may still be a tap is kept, because Update needs its count and start time.
  if (swipe || (!isTap && pointersDown.empty())) Reset();
}

float GestureComponent::FingerDistance() const {
  return glm::distance(draggingFingers.begin()->second.now, draggingFingers.rbegin()->second.now);
}

void GestureComponent::OnBeginDrag(const PointerEvent& event) {
  isGesturing = true;
  draggingFingers[event.id] = {event.position, event.position};
  if (draggingFingers.size() != 2) return;
  isTap = false;
  startDragDistance = FingerDistance();
}

void GestureComponent::OnDrag(const PointerEvent& event) {
  const auto finger = draggingFingers.find(event.id);
  if (finger != draggingFingers.end()) finger->second.now = event.position;
}

// The first of two fingers that is lifted ends what both have done.
void GestureComponent::OnEndDrag(const PointerEvent&) {
  isGesturing = false;
  // Both fingers stay listed until Reset, so the last finger's OnPointerUp has to come before its
  // OnEndDrag, or the gesture would be fired a second time.
  if (draggingFingers.size() != 2) return;
  const auto swipeOf = [this](const Finger& finger) { return SwipeFrom(DoubleSwipeDown, finger.now - finger.start); };
  const auto one = swipeOf(draggingFingers.begin()->second), other = swipeOf(draggingFingers.rbegin()->second);
  // When this swipe is switched off, Fire returns false and the change of distance is looked at
  // after all.
  if (one && one == other && Fire(*one)) return;
  const float change = FingerDistance() - startDragDistance;
  // Fingers that go from 300 apart to 180 give a change of -120, which is a Pinch if the minimum
  // is 120 or less.
  if (std::abs(change) >= minimumPinchThreshold) Fire(change < 0 ? Pinch : Spread);
}

void GestureComponent::Update() {
  const double passed = startTap ? (Clock::RealNow() - *startTap) * 1000 : 0;
  if (isTap && isClicked) {
    const bool mayBecomeMore = Setting(DoubleTap) != GestureEnableState::Disabled && passed < maximumTapThreshold;
    // Reset sets the counter to 0 while isClicked stays true, so a click is not reported again in
    // the next frame, nor after a hold. With DoubleTap enabled and a maximum of 300, a click at
    // 120 ms waits for a second tap until 300 ms after the first press.
    if (tapCounter == 0 || mayBecomeMore) return;
    const GestureType type = tapCounter == 1 ? GestureType::Tap : DoubleTap;
    Reset();
    Fire(type);
  } else if (isTap && pointersDown.empty()) {
    Reset();  // it was lifted elsewhere
  } else if (isTap && IsOn(TapAndHold) && passed >= minimumTapAndHoldThreshold) {
    // Clears startTap, which brings passed back to 0, so that with a minimum above 0 a finger that
    // stays down does not fire again.
    Reset();
    Fire(TapAndHold);
  }
}

}  // namespace Foundation

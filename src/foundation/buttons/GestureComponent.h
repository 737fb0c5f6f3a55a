#pragma once

#include "engine/Engine.h"
#include "engine/input/IPointerHandler.h"

namespace Foundation {

enum class GestureType {
  DoubleSwipeDown,
  DoubleSwipeLeft,
  DoubleSwipeRight,
  DoubleSwipeUp,
  DoubleTap,
  Pinch,
  Spread,
  SwipeDown,
  SwipeLeft,
  SwipeRight,
  SwipeUp,
  Tap,
  TapAndHold
};

enum class GestureEnableState { Disabled, Mobile, MobileAndWebGL };

// Recognises what fingers do on its area: taps, swipes with one finger or two, pinches. Content says which of them it
// knows, and code may switch each off for a while.
class GestureComponent final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  bool IsGesturing() const { return isGesturing; }
  void EnableGestures(const std::vector<GestureType>& types) { Switch(types, true); }
  void DisableGestures(const std::vector<GestureType>& types) { Switch(types, false); }
  void EnableAllGestures() { isOff = {}; }
  void DisableAllGestures() { isOff.fill(true); }

  Event<GestureType> Gesture;
  Event<const PointerEvent&> Tap;  // before the gesture

 protected:
  void OnDisabled() override;
  void Update() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  static constexpr size_t typeCount = 13;
  struct Finger {
    glm::vec2 start, now;
  };

  GestureEnableState& Setting(GestureType type) { return settings[static_cast<size_t>(type)]; }
  void Switch(const std::vector<GestureType>& types, bool on);
  // Whether the gesture is known at the moment.
  bool IsOn(GestureType type) const;
  bool Fire(GestureType type);
  // The direction of a movement, counted from the given type on: down, left, right, up.
  std::optional<GestureType> SwipeFrom(GestureType first, glm::vec2 movement) const;
  float FingerDistance() const;
  void Reset();

  std::array<GestureEnableState, typeCount> settings{};
  std::array<bool, typeCount> isOff{};
  float minimumPinchThreshold = 20;        // pixels
  float minimumSwipeThreshold = 50;        // pixels
  float maximumTapThreshold = 200;         // milliseconds
  float minimumTapAndHoldThreshold = 500;  // milliseconds

  bool isGesturing = false;
  std::vector<int> pointersDown;
  std::map<int, Finger> draggingFingers;
  float startDragDistance = 0;
  glm::vec2 lastPosition{};  // of the last press
  PointerEvent lastClick;
  bool isTap = false;              // one finger, as yet
  bool isClicked = false;          // it has been lifted where it was put down
  std::optional<double> startTap;  // when the first of a series of taps began
  int tapCounter = 0;
};

}  // namespace Foundation

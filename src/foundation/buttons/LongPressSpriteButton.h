#pragma once

#include "SkinnableButton.h"

namespace Foundation {

// A button that does something else when it is held for a while.
class LongPressSpriteButton : public SpriteButton {
 public:
  void Describe(Fields& fields) override;

  Event<IAnalyticButton&> LongPressEvent;

 protected:
  void Update() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;

 private:
  bool suppressClickEvent = false;
  float pressThreshold = 2;                   // seconds
  std::optional<float> currentPressDuration;  // while it is held
  bool wasLongPress = false;
};

}  // namespace Foundation

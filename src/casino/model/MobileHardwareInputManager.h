#pragma once

#include "engine/Engine.h"
#include "engine/input/Input.h"

namespace Vorq::Casino {

// The keys that a phone has beside its screen.
class MobileHardwareInputManager : public Component {
 public:
  static inline Event<> AndroidBackButtonPressEvent;

 protected:
  void Update() override {
    if (Input::Pressed(Key::Escape)) AndroidBackButtonPressEvent();
  }
};

}  // namespace Vorq::Casino

#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

enum class WheelRotation { Clockwise, CounterClockwise };

// The pointer at the rim of a wheel. Whoever turns the wheel tells it how fast that goes, in degrees a second.
class IWheelPointer {
 public:
  virtual ~IWheelPointer() = default;

  // Whether it is flicked by itself while the wheel is too fast for its pegs.
  virtual bool AllowPointerFlick() const = 0;
  virtual void SetAllowPointerFlick(bool allow) = 0;
  virtual void UpdatePointerDirection(WheelRotation rotation, float wheelSpeed) = 0;
  virtual void UpdatePointerLimits(float wheelSpeed) = 0;
  virtual void AllowPegColliders(bool allow) = 0;
  virtual void LoadAudio() {}
  virtual void UnloadAudio() {}
};

}  // namespace Games::Shared

#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// A number that a game shows in its scene: the win of a bonus, collected coins, a jackpot.
class MeterBase : public Component {
 public:
  // Shows the value at once.
  virtual void SetValue(std::int64_t value) = 0;
  // The value to go to. Meters that don't roll show it at once.
  virtual void ChangeValue(std::int64_t value) = 0;
};

// One that counts up to its new value. Both return how many seconds that takes.
class RollupMeterBase : public MeterBase {
 public:
  virtual float RollupToChangedValue() = 0;
  virtual float RollupToChangedValue(float rollupDuration) = 0;
};

}  // namespace Games::Shared

#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// The number on a target. It comes with a hit, and grows when the next one hits the same target.
class VoQMultiplierObject : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(multiplierNumbersOrdered)); }

  // Both return how many seconds that takes. A number that grows shows the next one afterwards.
  float PlayMultiplierTargetHit(int multiplier, bool increment);
  void SlamToMultiplier(int multiplier);
  void PlayMultiplierLoop();
  void DeactivateMultiplier();

  std::vector<Ref<ClipPlayer>> multiplierNumbersOrdered;  // from 2 on
  int activeMultiplier = -1;

 private:
  Routine Grow(float seconds);
  // Shows that number alone. Empty when there is none.
  Ref<ClipPlayer> Show(int multiplier);
};

}  // namespace Games::Shared

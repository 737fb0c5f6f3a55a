#pragma once

#include <vector>

#include "engine/Engine.h"

namespace Games::Shared {

// Reels that a step treats as one, such as two that stop together.
struct ReelNumbers {
  void Describe(Fields& fields) { fields(NAMED(reelNumbers)); }

  std::vector<int> reelNumbers;
};

}  // namespace Games::Shared

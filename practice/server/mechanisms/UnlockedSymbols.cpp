#include <algorithm>

#include "practice/server/Mechanism.h"

namespace Practice {

// Symbols that are wild for a while, such as one more kind with each free game.
class UnlockedSymbols : public Mechanism {
 public:
  void Show(const Machine& machine, const Json& step, const std::vector<int>&, Machine::Window& window) const override {
    for (const Json& unlocked : step["unlocked"].Items()) {
      for (auto& reel : window) std::ranges::replace(reel, unlocked.Text(), machine["wild"].Text());
    }
  }
};

static const NewMechanism<UnlockedSymbols> unlockedSymbols("unlockedSymbols", {"unlocked"});

}  // namespace Practice

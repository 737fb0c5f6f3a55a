#include <algorithm>

#include "practice/server/Mechanism.h"

namespace Practice {

// Symbols that are wild for a while, such as one more kind with each free game. At least one of them is there to be
// seen.
class UnlockedSymbols : public Mechanism {
 public:
  void Show(const Machine& machine, const Json& step, const std::vector<int>&, Machine::Window& window) const override {
    for (const Json& unlocked : step["unlocked"].Items()) {
      for (auto& reel : window) std::ranges::replace(reel, unlocked.Text(), machine["wild"].Text());
    }
  }

  double MissedBy(const Machine& machine, const Json&, const Json& step, const std::vector<int>& stops,
                  const Machine::Window&, const std::vector<Win>&) const override {
    const Json::List& unlocked = step["unlocked"].Items();
    if (unlocked.empty()) return 0;
    const Machine::Window strips = machine.StripsAt(machine.SceneOf(step["part"].Text()), stops, step);
    const auto shows = [&](const auto& reel) {
      return std::ranges::any_of(reel, [&](const auto& symbol) { return std::ranges::count(unlocked, Json(symbol)); });
    };
    return std::ranges::any_of(strips, shows) ? 0 : 10;
  }
};

static const NewMechanism<UnlockedSymbols> unlockedSymbols("unlockedSymbols", {"unlocked"});

}  // namespace Practice

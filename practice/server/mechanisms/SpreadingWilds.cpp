#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A wild that fills the whole reel on which it lands. The reels stop with a single one, and the game lets it grow.
class SpreadingWilds : public Mechanism {
 public:
  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override {
    const std::string& wild = machine["spreadingWild"].Text();
    if (wild.empty()) return;
    for (auto& reel : window) {
      if (std::ranges::count(reel, wild) > 0) std::ranges::fill(reel, wild);
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const std::string& wild = turn.machine["spreadingWild"].Text();
    if (wild.empty()) return;
    Json::List reels;
    if (turn.step["stops"].IsList()) {
      const auto window =
          turn.machine.StripsAt(turn.machine.SceneOf(turn.part), turn.step["stops"].ListOf<int>(), turn.step);
      for (const auto& reel : window) {
        const bool spreads = std::ranges::count(reel, wild) > 0;
        reels.push_back(Json::List(spreads ? reel.size() : 0, Json(true)));
      }
    }
    numbers["spreading"] = reels;
  }
};

static const NewMechanism<SpreadingWilds> spreadingWilds("spreading wilds", {});

}  // namespace Practice

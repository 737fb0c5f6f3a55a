#include <numeric>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Reels that land one place too high, and then slip down to where they stop. The game hears of both. No slip takes away
// what the player has seen himself win: such a reel lands where it stops.
class Slips : public Mechanism {
 public:
  void Settled(Turn& turn) const override { turn.Kept()["landsAt"] = Landing(turn, turn.step["stops"].ListOf<int>()); }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    numbers["landsAt"] = turn.Kept()["landsAt"];
  }

 private:
  static std::vector<int> Landing(const Turn& turn, const std::vector<int>& stops) {
    const Json& slips = turn.step["slips"];
    if (!slips || stops.empty()) return stops;
    std::vector<int> reels = slips.IsList() ? slips.ListOf<int>() : turn.step["again"].ListOf<int>();
    if (reels.empty()) {
      reels.resize(stops.size());
      std::iota(reels.begin(), reels.end(), 0);
    }
    const size_t count = slips.IsList() ? reels.size() : std::min(reels.size(), static_cast<size_t>(slips.Int()));
    const std::int64_t pays = PayOf(turn, stops), wilds = WildsAt(turn, stops);
    for (int tries = 0; tries < 20; ++tries) {
      turn.random.Shuffle(reels);
      std::vector<int> landing = stops;
      for (size_t i = 0; i < count; ++i) landing.at(reels[i]) = PlaceAbove(turn, reels[i], stops.at(reels[i]));
      const std::int64_t before = PayOf(turn, landing);
      const bool promisesMore = before > 0 && before >= pays;
      if (!promisesMore && WildsAt(turn, landing) <= wilds) return landing;
    }
    return stops;
  }

  // The reel then shows one symbol less from above.
  static int PlaceAbove(const Turn& turn, int reel, int stop) {
    const Json& strips = turn.machine.ReelsIn(turn.machine.SceneOf(turn.part))["Strips"];
    return (stop + 1) % static_cast<int>(strips[std::to_string(reel)].Items().size());
  }

  // Those that are seen. None may drop out of the window again.
  static std::int64_t WildsAt(const Turn& turn, const std::vector<int>& stops) {
    std::int64_t wilds = 0;
    for (const auto& reel : turn.machine.WindowAt(turn.machine.SceneOf(turn.part), stops)) {
      wilds += std::ranges::count_if(reel, [&](const std::string& symbol) { return turn.machine.TimesOf(symbol) > 0; });
    }
    return wilds;
  }

  static std::int64_t PayOf(const Turn& turn, const std::vector<int>& stops) {
    std::int64_t pays = 0;
    const auto window = turn.machine.WindowAt(turn.machine.SceneOf(turn.part), stops);
    for (const Win& win : turn.machine.WinsIn(window, turn.bet)) pays += win.amount * win.times;
    return pays;
  }
};

static const NewMechanism<Slips> slips("slips", {"slips"});

}  // namespace Practice

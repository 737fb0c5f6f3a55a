#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// The first two reels have landed, and the others turn again and again until they stop where the step wants them. What
// is seen before that wins nothing and leads nowhere. The game hears of all of it at once.
class Retries : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const std::vector<int> stops = turn.step["stops"].ListOf<int>();
    Json::List landings;
    for (int retry = 0; !stops.empty() && retry < turn.step["retries"].Int(); ++retry) {
      if (const std::vector<int> landing = LandWithoutWin(turn, stops); landing != stops) landings.push_back(landing);
    }
    landings.push_back(stops);
    turn.Kept()["landings"] = landings;
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json::List& landings = std::as_const(turn.Kept())["landings"].Items();
    numbers["landsFirst"] = landings.empty() ? Json::List() : landings.front();
    numbers["landsNext"] = landings.empty() ? Json::List() : Json::List(landings.begin() + 1, landings.end());
  }

 private:
  static std::vector<int> LandWithoutWin(const Turn& turn, const std::vector<int>& stops) {
    const std::string scene = turn.machine.SceneOf(turn.part);
    const Json& strips = turn.machine.ReelsIn(scene)["Strips"];
    for (int tries = 0; tries < 200; ++tries) {
      std::vector<int> landing = stops;
      for (size_t reel = 2; reel < stops.size(); ++reel) {
        landing[reel] = turn.random.Range(0, static_cast<int>(strips[std::to_string(reel)].Items().size()));
      }
      const auto window = turn.machine.WindowAt(scene, landing);
      if (!turn.machine.IsNearWin(window) && turn.machine.WinsIn(window, turn.bet).empty()) return landing;
    }
    return stops;
  }
};

static const NewMechanism<Retries> retries("retries", {"retries"});

}  // namespace Practice

#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Suns that decide what the arrows on the reels become, all of them the same. The reels land with the arrows, and pay
// for what comes of them. Some arrows multiply all wins of the spin.
class Suns : public Mechanism {
 public:
  void Draw(const Machine& machine, Json& step, Engine::Random& random) const override {
    const Json& become = std::as_const(step)["suns"]["become"];
    if (become) step["sun"] = become.IsObject() ? DrawFrom(become, random) : become;
  }

  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    if (!step["sun"]) return;
    wins = machine.WinsIn(Transformed(machine, step, Seen(machine, step, stops, window)), bet);
    std::int64_t times = 1;
    for (const Json& each : step["suns"]["times"].Items()) times *= each.Long();
    for (Win& win : wins) win.times *= times;
  }

  // An arrow has to matter.
  double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>& wins) const override {
    if (!step["sun"]) return 0;
    const auto arrows = ArrowsIn(machine, window);
    const bool isEnough = arrows.size() >= std::max<size_t>(1, step["suns"]["times"].Items().size());
    const bool isInWin = std::ranges::any_of(
        wins, [&](const Win& win) { return std::ranges::find_first_of(win.places, arrows) != win.places.end(); });
    return (isEnough ? 0 : 5) + (isInWin ? 0 : 5);
  }

  void Pay(Turn& turn) const override {
    if (!turn.machine["suns"] || !turn.step["stops"]) return;
    const std::vector<int> stops = turn.step["stops"].ListOf<int>();
    const Machine::Window window =
        Seen(turn.machine, turn.step, stops, turn.machine.WindowAt(turn.machine.SceneOf(turn.part), stops, turn.step));
    const Machine::Window transformed = Transformed(turn.machine, turn.step, window);
    Json& result = turn.Reply()["SpinResult"];
    for (size_t reel = 0; reel < window.size(); ++reel) {
      result["Transformed"]["SymbolWindow"][std::to_string(reel)] = transformed[reel];
    }
    result["SunFeature"] = {{"Locations", Json::List()}};
    if (!turn.step["sun"]) return;
    const auto arrows = ArrowsIn(turn.machine, window);
    std::vector<int> times = turn.step["suns"]["times"].ListOf<int>();
    times.resize(arrows.size(), 1);
    turn.random.Shuffle(times);
    result["SunFeature"] = {{"Locations", Json::List(arrows.begin(), arrows.end())},
                            {"Multipliers", times},
                            {"ReplacementSymbol", turn.step["sun"]},
                            {"Suns", SunsWith(turn)}};
  }

 private:
  // Without the orbs that lie over it.
  static Machine::Window Seen(const Machine& machine, const Json& step, const std::vector<int>& stops,
                              const Machine::Window& window) {
    const bool isBeneath = machine.CountsBeneath(step, "lines") && !stops.empty();
    return isBeneath ? machine.StripsAt(machine.SceneOf(step["part"].Text()), stops, step) : window;
  }

  static Json DrawFrom(const Json& weights, Engine::Random& random) {
    int all = 0;
    for (const auto& [symbol, weight] : weights.Members()) all += weight.Int();
    int left = random.Range(0, all);
    for (const auto& [symbol, weight] : weights.Members()) {
      if ((left -= weight.Int()) < 0) return symbol;
    }
    return {};
  }

  // The chosen symbol stands on one of the three suns, and others on the rest.
  static Json SunsWith(const Turn& turn) {
    std::vector<std::string> suns = turn.machine["suns"]["show"].ListOf<std::string>();
    std::erase(suns, turn.step["sun"].Text());
    turn.random.Shuffle(suns);
    suns.resize(2);
    suns.push_back(turn.step["sun"].Text());
    turn.random.Shuffle(suns);
    return suns;
  }

  static std::vector<std::vector<int>> ArrowsIn(const Machine& machine, const Machine::Window& window) {
    std::vector<std::vector<int>> arrows;
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        if (window[reel][row] == machine["suns"]["arrow"].Text()) arrows.push_back({reel, row});
      }
    }
    return arrows;
  }

  static Machine::Window Transformed(const Machine& machine, const Json& step, Machine::Window window) {
    if (!step["sun"]) return window;
    for (auto& reel : window) std::ranges::replace(reel, machine["suns"]["arrow"].Text(), step["sun"].Text());
    return window;
  }
};

static const NewMechanism<Suns> suns("suns", {"suns", "sun"});

}  // namespace Practice

#include <set>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Symbols that have won burst, those above them fall, and new ones come from above, until nothing wins any more. The
// reels may have other heights with each spin.
class Falls : public Mechanism {
 public:
  void Draw(const Machine& machine, Json& step, Engine::Random& random) const override;
  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override;
  double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>& wins) const override;
  void Pay(Turn& turn) const override;
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override;

 private:
  static bool Fall(const Machine& machine, const Json& step) {
    return machine["features"][step["part"].Text()]["falls"].Bool();
  }
  // The places that burst. What triggers something stays.
  static std::set<std::vector<int>> Bursting(const std::vector<Win>& wins, int fall);
  static void Drop(const Machine& machine, const Json& step, const std::set<std::vector<int>>& bursting,
                   std::vector<int>& stops, Machine::Window& window);
  static constexpr int most = 30;  // in case that the strips never end it
};

static const NewMechanism<Falls> falls("falls", {"falls", "heights", "between"});

// A great win may need higher reels than chance has given it. What the table says itself stays.
void Falls::Draw(const Machine& machine, Json& step, Engine::Random& random) const {
  const Json& reels = machine.ReelsIn(machine.SceneOf(step["part"].Text()));
  const bool isFixed = std::as_const(step)["heights"] && !std::as_const(step)["between"];
  if (!reels["Heights"] || isFixed || !std::as_const(step)["stops"]) return;
  if (!std::as_const(step)["between"]) step["between"] = reels["Heights"];
  const Json range = step["between"];
  std::vector<int> heights(reels["Strips"].Members().size());
  for (int& height : heights) height = random.Range(range[0].Int(), range[1].Int() + 1);
  step["heights"] = heights;
}

std::set<std::vector<int>> Falls::Bursting(const std::vector<Win>& wins, int fall) {
  std::set<std::vector<int>> places;
  for (const Win& win : wins) {
    if (win.fall == fall && win.type != Win::Trigger) places.insert(win.places.begin(), win.places.end());
  }
  return places;
}

// What comes from above stands there on the strip.
void Falls::Drop(const Machine& machine, const Json& step, const std::set<std::vector<int>>& bursting,
                 std::vector<int>& stops, Machine::Window& window) {
  const Json& strips = machine.ReelsIn(machine.SceneOf(step["part"].Text()))["Strips"];
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    const Json::List& strip = strips[std::to_string(reel)].Items();
    const int length = static_cast<int>(strip.size());
    std::vector<std::string> rest;
    for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
      if (!bursting.contains({reel, row})) rest.push_back(window[reel][row]);
    }
    while (rest.size() < window[reel].size()) {
      stops[reel] = (stops[reel] + length - 1) % length;
      rest.insert(rest.begin(), strip[stops[reel]].Text());
    }
    window[reel] = rest;
  }
}

void Falls::Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
                  const Machine::Window& window, std::vector<Win>& wins) const {
  if (!Fall(machine, step)) return;
  Machine::Window fallen = window;
  std::vector<int> at = stops;
  for (int fall = 0; fall < most; ++fall) {
    const auto bursting = Bursting(wins, fall);
    if (bursting.empty()) return;
    Drop(machine, step, bursting, at, fallen);
    for (Win& win : machine.WinsIn(fallen, bet)) {
      const auto isSame = [&](const Win& other) { return other.type == Win::Trigger && other.name == win.name; };
      if (win.type == Win::Trigger && std::ranges::any_of(wins, isSame)) continue;
      win.fall = fall + 1;
      wins.push_back(std::move(win));
    }
  }
}

// "falls": [3, 5] wants so many of them.
double Falls::MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                       const Machine::Window& window, const std::vector<Win>& wins) const {
  const Json& wanted = wish["falls"];
  if (!wanted) return 0;
  int count = 0;
  for (const Win& win : wins) count = std::max(count, win.type == Win::Trigger ? 0 : win.fall + 1);
  return std::max({0, wanted[0].Int() - count, count - wanted[1].Int()});
}

// The wins of each fall stand there already.
void Falls::Pay(Turn& turn) const {
  if (!Fall(turn.machine, turn.step) || !turn.step["stops"]) return;
  const std::string scene = turn.machine.SceneOf(turn.part);
  std::vector<int> stops = turn.step["stops"].ListOf<int>();
  Machine::Window window = turn.machine.WindowAt(scene, stops, turn.step);
  const std::vector<Win> wins = turn.machine.WinsIn(window, turn.bet, turn.step, stops);
  Json falls = Json::Object();
  for (int fall = 0; fall < most; ++fall) {
    const auto bursting = Bursting(wins, fall);
    if (bursting.empty()) break;
    Drop(turn.machine, turn.step, bursting, stops, window);
    const std::string name = std::to_string(fall);
    falls[name] = {{"RemovedSymbols", Json::List(bursting.begin(), bursting.end())},
                   {"NewWins", Json::Object()},
                   {"WasBonusTriggered", false}};
    for (size_t reel = 0; reel < window.size(); ++reel) {
      falls[name]["NewSymbolWindow"][std::to_string(reel)] = window[reel];
    }
  }
  falls.Lay(turn.Reply()["SpinResult"]["CascadingReels"]);
  turn.Reply()["SpinResult"]["CascadingReels"] = falls;
}

void Falls::Count(const Turn& turn, const std::string& part, Json& numbers) const {
  numbers["heights"] = turn.step["heights"].Items();
}

}  // namespace Practice

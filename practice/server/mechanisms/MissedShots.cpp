#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Somebody shoots at the only symbol of its kind on the reels, and never hits it: what stands above, below and beside
// it turns wild.
class MissedShots : public Mechanism {
 public:
  void Show(const Machine& machine, const Json& step, const std::vector<int>&, Machine::Window& window) const override {
    for (const std::vector<int>& place : Around(TargetIn(window, step))) {
      if (Holds(window, place)) window[place[0]][place[1]] = machine["wild"].Text();
    }
  }

  // Nobody waits long for a shot at the edge: from there it helps little.
  double MissedBy(const Machine&, const Json&, const Json& step, const std::vector<int>&, const Machine::Window& window,
                  const std::vector<Win>&) const override {
    if (!step["misses"]) return 0;
    const std::vector<int> target = TargetIn(window, step);
    if (target.empty()) return 1000;
    return target[0] == 0 || target[0] + 1 == static_cast<int>(window.size()) ? 10 : 0;
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List struck;
    if (turn.step["misses"] && turn.step["stops"].IsList()) {
      const Machine::Window strips =
          turn.machine.StripsAt(turn.machine.SceneOf(turn.part), turn.step["stops"].ListOf<int>(), turn.step);
      for (const std::vector<int>& place : Around(TargetIn(strips, turn.step))) {
        if (Holds(strips, place)) struck.push_back(Json{{"place", place}});
      }
    }
    numbers["struck"] = struck;
  }

 private:
  // Nowhere, where there are several of them or none.
  static std::vector<int> TargetIn(const Machine::Window& window, const Json& step) {
    std::vector<int> target;
    if (!step["misses"]) return target;
    for (size_t reel = 0; reel < window.size(); ++reel) {
      for (size_t row = 0; row < window[reel].size(); ++row) {
        if (window[reel][row] != step["misses"].Text()) continue;
        if (!target.empty()) return {};
        target = {static_cast<int>(reel), static_cast<int>(row)};
      }
    }
    return target;
  }

  static std::vector<std::vector<int>> Around(const std::vector<int>& target) {
    if (target.empty()) return {};
    const int reel = target[0], row = target[1];
    return {{reel - 1, row}, {reel, row - 1}, {reel + 1, row}, {reel, row + 1}};
  }

  static bool Holds(const Machine::Window& window, const std::vector<int>& place) {
    return place[0] >= 0 && place[0] < static_cast<int>(window.size()) && place[1] >= 0 &&
           place[1] < static_cast<int>(window[place[0]].size());
  }
};

static const NewMechanism<MissedShots> missedShots("missed shots", {"misses"});

}  // namespace Practice

#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// What lies beneath the symbols that are put over the reels. The reels may land with it, while lines pay with what
// comes later; scatters may count although something lies on them, and so may everything.
class Beneath : public Mechanism {
 public:
  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    if (stops.empty()) return;
    const std::string scene = machine.SceneOf(step["part"].Text());
    if (machine.CountsBeneath(step, "lines")) {
      wins = machine.WinsIn(machine.StripsAt(scene, stops, step), bet);
      return;
    }
    if (!machine.CountsBeneath(step, "scatters")) return;
    const auto isScatter = [](const Win& win) { return win.type == Win::Scatter || win.type == Win::Trigger; };
    std::erase_if(wins, isScatter);
    std::ranges::copy_if(machine.WinsIn(machine.StripsAt(scene, stops, step), bet), std::back_inserter(wins),
                         isScatter);
  }

  void Pay(Turn& turn) const override {
    if (!turn.step["stops"] || !turn.machine.CountsBeneath(turn.step, "window")) return;
    const Machine::Window strips = StripsOf(turn);
    for (size_t reel = 0; reel < strips.size(); ++reel) {
      turn.Reply()["SpinResult"]["SymbolWindow"][std::to_string(reel)] = strips[reel];
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Machine::Window strips = turn.step["stops"].IsList() ? StripsOf(turn) : Machine::Window();
    for (const char* word : {"puts", "lays"}) {
      Json::List things;
      for (const Json& put : turn.step[word].Items()) {
        const int reel = put[0].Int(), row = put[1].Int();
        things.push_back(Json{{"reel", reel},
                              {"row", row},
                              {"place", std::vector<int>{reel, row}},
                              {"symbol", put[2]},
                              {"times", std::max<std::int64_t>(1, turn.machine.TimesOf(put[2].Text()))},
                              {"beneath", strips.empty() ? "" : strips.at(reel).at(row)}});
      }
      numbers[word] = things;
    }
  }

 private:
  static Machine::Window StripsOf(const Turn& turn) {
    return turn.machine.StripsAt(turn.machine.SceneOf(turn.part), turn.step["stops"].ListOf<int>(), turn.step);
  }
};

static const NewMechanism<Beneath> beneath("beneath", {"beneath"});

}  // namespace Practice

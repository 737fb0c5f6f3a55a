#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Wilds that float down onto the symbols when the reels have stopped. Each makes the ways that lead over it so many
// times more, and one that lies elsewhere does so for all ways that win. Scatters and orbs count beneath them.
class Blossoms : public Mechanism {
 public:
  void Draw(const Machine& machine, Json& step, Engine::Random& random) const override {
    const Json blossoms = step["blossoms"];
    if (!blossoms) return;
    step["fallen"] = blossoms.IsList() ? blossoms
                                       : machine.ChoosePlaces(machine.SceneOf(step["part"].Text()), blossoms, step, {},
                                                              random, false);
  }

  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    if (!step["fallen"] || stops.empty()) return;
    const Machine::Window strips = machine.StripsAt(machine.SceneOf(step["part"].Text()), stops, step);
    Machine::Window covered = strips;
    for (const Json& each : step["fallen"].Items()) covered.at(each[0].Int()).at(each[1].Int()) = each[2].Text();
    const auto isOnWay = [](const Win& win) { return win.type == Win::Ways; };
    wins = machine.WinsIn(strips, bet);
    std::erase_if(wins, isOnWay);
    std::vector<Win> ways = machine.WinsIn(covered, bet);
    std::erase_if(ways, [&](const Win& win) { return !isOnWay(win); });
    for (const Json& each : step["fallen"].Items()) {
      const std::vector<int> place{each[0].Int(), each[1].Int()};
      if (std::ranges::any_of(ways, [&](const Win& win) { return std::ranges::count(win.places, place) > 0; }))
        continue;
      for (Win& win : ways) win.times *= machine.TimesOf(each[2].Text());
    }
    wins.insert(wins.end(), ways.begin(), ways.end());
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List blossoms;
    for (const Json& each : turn.step["fallen"].Items()) {
      blossoms.push_back(
          Json{{"place", Json::List{each[0], each[1]}}, {"times", turn.machine.TimesOf(each[2].Text())}});
    }
    numbers["blossoms"] = blossoms;
  }
};

static const NewMechanism<Blossoms> blossoms("blossoms", {"blossoms", "fallen"});

}  // namespace Practice

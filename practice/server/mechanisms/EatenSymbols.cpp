#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Somebody eats what stands in the way of a win when the reels have stopped, and leaves a wild there. Without him the
// spin would have lost. What belongs to no line, such as a scatter or an orb, he leaves alone.
class EatenSymbols : public Mechanism {
 public:
  // Lines begin at the left, so it is one of the first three reels that stands in their way.
  void Draw(const Machine& machine, Json& step, Engine::Random& random) const override {
    if (!step["eats"]) return;
    std::vector<int> reels{0, 1, 2};
    random.Shuffle(reels);
    reels.resize(std::min(reels.size(), static_cast<size_t>(step["eats"].Int())));
    Json::List eaten;
    for (const int reel : reels) {
      const int rows = machine.RowsOf(reel, machine.SceneOf(step["part"].Text()), step);
      eaten.push_back(Json::List{reel, random.Range(0, rows)});
    }
    step["eaten"] = eaten;
  }

  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    if (!step["eaten"] || stops.empty()) return;
    Machine::Window left = machine.StripsAt(machine.SceneOf(step["part"].Text()), stops, step);
    const bool wouldHaveWon = !machine.WinsIn(left, bet).empty();
    for (const Json& each : step["eaten"].Items()) left.at(each[0].Int()).at(each[1].Int()) = machine["wild"].Text();
    wins = wouldHaveWon ? std::vector<Win>() : machine.WinsIn(left, bet);
  }

  double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>& wins) const override {
    double missed = 0;
    for (const Json& each : step["eaten"].Items()) {
      const std::vector<int> place = each.ListOf<int>();
      const auto helps = [&](const Win& win) { return std::ranges::count(win.places, place) > 0; };
      const bool isTasty = bool(machine["linePays"][window.at(place[0]).at(place[1])]);
      if (!isTasty || std::ranges::none_of(wins, helps)) missed += 10;
    }
    return missed;
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List eaten;
    for (const Json& each : turn.step["eaten"].Items()) eaten.push_back(Json{{"place", each}});
    numbers["eaten"] = eaten;
  }
};

static const NewMechanism<EatenSymbols> eatenSymbols("eaten symbols", {"eats", "eaten"});

}  // namespace Practice

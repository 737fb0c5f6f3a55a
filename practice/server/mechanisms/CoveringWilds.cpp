#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A wild that covers the other cells of its column. A symbol that leads somewhere is still seen there, and counts as
// both; other wilds cannot stand for it.
class CoveringWilds : public Mechanism {
 public:
  void Show(const Machine& machine, const Json&, const std::vector<int>&, Machine::Window& window) const override {
    const Json& wild = machine["coveringWild"];
    if (!wild) return;
    for (auto& column : window) {
      if (std::ranges::count(column, wild["symbol"].Text()) == 0) continue;
      for (std::string& symbol : column) {
        const Json& both = wild["with"][symbol];
        symbol = both ? both.Text() : machine["wild"].Text();
      }
    }
  }

  void Judge(const Machine& machine, const Json&, const std::vector<int>&, const Bet&, const Machine::Window& window,
             std::vector<Win>& wins) const override {
    for (const auto& [symbol, both] : machine["coveringWild"]["with"].Members()) {
      std::erase_if(wins, [&](const Win& win) {
        return win.name == symbol && std::ranges::any_of(win.places, [&](const auto& place) {
                 return window[place[0]][place[1]] == machine["wild"].Text();
               });
      });
    }
  }

  // By the wild's cell, those that it covers.
  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    const Json& wild = turn.machine["coveringWild"];
    if (!wild) return;
    Json covered = Json::Object();
    const Machine::Window window =
        turn.step["stops"].IsList()
            ? turn.machine.StripsAt(turn.machine.SceneOf(turn.part), turn.step["stops"].ListOf<int>(), turn.step)
            : Machine::Window();
    int first = 0;
    for (const auto& column : window) {
      const auto place = std::ranges::find(column, wild["symbol"].Text());
      const int rows = static_cast<int>(column.size()), own = static_cast<int>(place - column.begin());
      for (int row = 0; own < rows && row < rows; ++row) {
        if (row != own) covered[std::to_string(first + own)].Add(first + row);
      }
      first += rows;
    }
    numbers["covered"] = covered;
  }
};

static const NewMechanism<CoveringWilds> coveringWilds("covering wilds", {});

}  // namespace Practice

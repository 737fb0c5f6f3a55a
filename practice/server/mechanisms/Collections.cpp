#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Symbols that are counted over a whole feature, coins in a bank for example, until they are enough for something.
class Collections : public Mechanism {
 public:
  void Pay(Turn& turn) const override {
    const Json& points = turn.machine["features"][turn.part]["collects"]["points"];
    if (!points) return;
    Json::List places;
    int found = 0;
    for (const auto& [reel, symbols] : std::as_const(turn.Reply())["SpinResult"]["SymbolWindow"].Members()) {
      for (int row = 0; row < static_cast<int>(symbols.Items().size()); ++row) {
        const int worth = points[symbols[row].Text()].Int();
        if (worth == 0) continue;
        found += worth;
        places.push_back(std::vector<int>{std::stoi(reel), row});
      }
    }
    Json& run = turn.KeptIn(turn.part);
    run["collects"] = found;
    run["collected"] += found;
    run["collectedAt"] = places;
    if (turn.StepsLeftIn(turn.part) == 0) OpenJackpots(turn, run["collected"].Int(), found);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& collects = turn.machine["features"][part]["collects"];
    if (!collects) return;
    const Json& run = turn.KeptIn(part);
    const int now = run["collected"].Int(), before = now - run["collects"].Int();
    int reached = 0, reaches = 0;
    for (const Json& enough : collects["reaches"].Items()) {
      reached += now >= enough.Int();
      reaches += now >= enough.Int() && before < enough.Int();
    }
    numbers.Lay({{"collected", now}, {"collects", now - before}, {"reached", reached}, {"reaches", reaches}});
    numbers["collectedAt"] = run["collectedAt"].Items();
  }

 private:
  // In the end they are enough for one jackpot, and with luck for the next one, too.
  static void OpenJackpots(Turn& turn, int collected, int found) {
    const Json& collects = turn.machine["features"][turn.part]["collects"];
    const std::vector<std::string> opens = collects["opens"].ListOf<std::string>();
    const std::vector<int> reaches = collects["reaches"].ListOf<int>();
    size_t reached = 0;
    while (reached < opens.size() && collected >= reaches.at(reached)) ++reached;
    if (reached == 0) return;
    Open(turn, opens[reached - 1]);
    if (reached < opens.size() && found >= collects["opensNextFrom"].Int()) Open(turn, opens[reached]);
  }
  static void Open(Turn& turn, const std::string& jackpot) {
    const Win win{Win::Overlay, 0, "PROG" + jackpot, turn.Hit(jackpot)};
    Turn::AddWin(turn.Reply()["SpinResult"]["Winnings"], win, 1)["ProgressiveLevelName"] = jackpot;
  }
};

static const NewMechanism<Collections> collections("collections", {"collects"});

}  // namespace Practice

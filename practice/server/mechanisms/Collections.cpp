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
};

static const NewMechanism<Collections> collections("collections", {"collects"});

}  // namespace Practice

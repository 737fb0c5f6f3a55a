#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A wheel with several pointers, all of which pay. The player has earned them in a feature before it, with what that
// collects.
class EarnedPointers : public Mechanism {
 public:
  // The game knows what stands on the wheel before it turns.
  void Complete(Json& table) const override {
    for (const auto& [name, feature] : std::as_const(table)["features"].Members()) {
      if (!feature["wedges"]) continue;
      Json::List values;
      for (const Json& wedge : feature["wedges"].Items()) {
        const std::string& jackpot = wedge[0].Text();
        values.push_back(jackpot.empty() ? std::to_string(wedge[0].Long()) : jackpot);
      }
      table["machineInfo"]["wheelSegmentValues"] = values;
    }
  }

  void Begin(Turn& turn) const override {
    const Json& wheel = turn.machine["features"][turn.part];
    const Json::List& wedges = wheel["wedges"].Items();
    if (wedges.empty()) return;
    if (!turn.step["wedge"]) {
      std::vector<int> weights;
      for (const Json& wedge : wedges) weights.push_back(wedge[1].Int());
      turn.Set("wedge", turn.random.Weighted(weights));
    }
    const Earned earned = EarnedIn(turn);
    const int count = static_cast<int>(wedges.size()), stop = turn.step["wedge"].Int();
    double pays = earned.isOverfull ? wheel["overfull"].Double() : 0;
    Json::List jackpots;
    for (int i = 0; i < earned.pointers; ++i) {
      const Json& won = wedges[(stop + wheel["pointers"][i].Int() + count) % count][0];
      pays += won.Double();
      if (!won.Text().empty()) jackpots.push_back(won);
    }
    turn.Set("pays", pays);
    turn.Set("jackpot", jackpots);
  }

  // Each symbol that has led there is a pointer, but the first two.
  void Pay(Turn& turn) const override {
    const Json& earns = turn.machine["features"][turn.step["feature"].Text()]["earns"];
    if (!earns || turn.step["feature"].Text() == turn.part) return;
    int triggered = 0;
    for (const auto& [reel, symbols] : std::as_const(turn.Reply())["SpinResult"]["SymbolWindow"].Members()) {
      for (const Json& symbol : symbols.Items()) triggered += symbol.Text() == earns["from"].Text();
    }
    turn.Kept()["triggered"] = triggered;
  }

  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    const Earned earned = EarnedIn(turn);
    if (earned.triggered == 0) return;
    numbers.Lay({{"triggered", earned.triggered},
                 {"points", earned.points},
                 {"pointers", earned.pointers},
                 {"isOverfull", earned.isOverfull}});
  }

 private:
  struct Earned {
    int triggered = 0, points = 0, pointers = 0;
    bool isOverfull = false;
  };
  static Earned EarnedIn(const Turn& turn) {
    const int triggered = turn.Kept()["triggered"].Int();
    if (triggered == 0) return {};
    for (const auto& [name, feature] : turn.machine["features"].Members()) {
      const Json& earns = feature["earns"];
      if (!earns) continue;
      const int points = turn.KeptIn(name)["collected"].Int();
      const int pointers = triggered - 2 + points / earns["each"].Int();
      return {triggered, points, std::min(pointers, earns["most"].Int()), pointers >= earns["overfullFrom"].Int()};
    }
    return {};
  }
};

static const NewMechanism<EarnedPointers> earnedPointers("earnedPointers", {"earns", "overfull"});

}  // namespace Practice

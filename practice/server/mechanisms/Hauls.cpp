#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things of which the player picks some, each with several catches: buoys, floats, buckets. All of them are told at
// once, those of his picks first: he gets the same wherever he picks.
class Hauls : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const int picks = turn.step["hauls"].Int();
    if (picks == 0) return;
    const Json& all = turn.machine["features"][turn.part]["hauls"];
    std::vector<int> weights;
    for (const Json& each : all["worth"].Items()) weights.push_back(each[1].Int());
    Json::List hauled;
    for (int thing = 0; thing < std::max(picks, all["of"].Int()); ++thing) {
      Json::List catches;
      for (int left = turn.random.Range(all["catches"][0].Int(), all["catches"][1].Int() + 1); left > 0; --left) {
        const double bets = all["worth"][static_cast<int>(turn.random.Weighted(weights))][0].Double();
        catches.push_back(std::llround(bets * static_cast<double>(turn.bet.total)));
      }
      hauled.push_back(catches);
    }
    turn.Set("hauled", hauled);
  }

  void Pay(Turn& turn) const override {
    for (int thing = 0; thing < turn.step["hauls"].Int(); ++thing) {
      for (const Json& coins : turn.step["hauled"][thing].Items()) turn.win += coins.Long();
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List onLine;
    for (const Json& thing : turn.step["hauled"].Items()) {
      Json::List texts;
      for (const Json& coins : thing.Items()) texts.push_back(std::to_string(coins.Long() / turn.bet.perLine));
      onLine.push_back(texts);
    }
    numbers["hauls"] = turn.step["hauls"].Int();
    numbers["hauled"] = turn.step["hauled"].Items();
    numbers["hauledOnLine"] = onLine;
  }
};

static const NewMechanism<Hauls> hauls("hauls", {"hauls", "hauled"});

}  // namespace Practice

#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Money in the air, at which the player grabs so many times. He finds it in an order that is known from the beginning,
// wherever he grabs. Among the first of it lies what leads to further grabs, and jackpots.
class Grabs : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const int grabs = turn.step["grabs"].Int();
    if (grabs == 0) return;
    Json::List grabbed = turn.step["among"].Items();
    int more = 0;
    for (Json& thing : grabbed) {
      if (thing["more"]) thing["worth"] = thing["more"];
      more += thing["more"].Int();
    }
    while (static_cast<int>(grabbed.size()) < grabs) grabbed.push_back(Coins(turn));
    turn.random.Shuffle(grabbed);
    for (; more > 0; --more) grabbed.push_back(Coins(turn));
    turn.Set("grabbed", grabbed);
  }

  void Pay(Turn& turn) const override {
    for (const Json& thing : turn.step["grabbed"].Items()) turn.win += thing["coins"].Long();
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List grabbed = turn.step["grabbed"].Items();
    for (Json& thing : grabbed) {
      const Json& jackpot = std::as_const(thing)["jackpot"];
      if (jackpot) thing["worth"] = turn.jackpotHits[jackpot.Text()]["amount"].Long();
    }
    numbers["grabbed"] = grabbed;
  }

 private:
  static Json Coins(const Turn& turn) {
    const Json& worth = turn.machine["features"][turn.part]["grabs"];
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    const double bets = worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
    const std::int64_t coins = std::llround(bets * static_cast<double>(turn.bet.total));
    return Json{{"coins", coins}, {"worth", coins}};
  }
};

static const NewMechanism<Grabs> grabs("grabs", {"grabs", "among", "grabbed"});

}  // namespace Practice

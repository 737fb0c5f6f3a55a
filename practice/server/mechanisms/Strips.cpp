#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Comic strips of which the player picks some. Coins are behind most of them, and behind others something that
// multiplies his coins. He gets the same whichever he picks.
class Strips : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const int picks = turn.step["strips"].Int();
    if (picks == 0) return;
    const Json& rule = turn.machine["features"][turn.part]["comics"];
    const int timesAmongPicks = turn.step["multiplying"].Int();
    Json::List picked, missed;
    std::int64_t coins = 0, times = 1;
    for (int i = 0; i < picks; ++i) {
      picked.push_back(Strip(turn, rule, i < timesAmongPicks));
      const std::int64_t value = picked.back()["PickValue"].Long();
      i < timesAmongPicks ? times *= value : coins += value;
    }
    for (int i = picks; i < rule["of"].Int(); ++i) missed.push_back(Strip(turn, rule, i == picks));
    turn.random.Shuffle(picked);
    turn.random.Shuffle(missed);
    picked.insert(picked.end(), missed.begin(), missed.end());
    turn.Set("stripped", picked);
    turn.Set("stripCoins", coins * times);
  }

  void Pay(Turn& turn) const override { turn.win += turn.step["stripCoins"].Long(); }

  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    numbers["stripped"] = turn.step["stripped"].Items();
  }

 private:
  static Json Strip(Turn& turn, const Json& rule, bool multiplies) {
    const Json& worth = rule[multiplies ? "times" : "worth"];
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    const double drawn = worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
    if (multiplies) return {{"PickValue", std::llround(drawn)}, {"PickType", "Multiplier"}};
    return {{"PickValue", std::llround(drawn * static_cast<double>(turn.bet.total))}, {"PickType", "Credit"}};
  }
};

static const NewMechanism<Strips> strips("strips", {"strips", "multiplying", "stripped", "stripCoins", "comics"});

}  // namespace Practice

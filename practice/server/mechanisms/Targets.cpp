#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things of which the player picks some in each of several rounds. All of them are told at once, those of his picks
// first: he gets the same wherever he picks. One thing of each round is marked: whoever finds it goes on to the next
// round, or has to go home.
class Targets : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const std::vector<int> goes = turn.step["goes"].ListOf<int>();
    if (goes.empty()) return;
    const Json& rule = turn.machine["features"][turn.part]["targets"];
    Json::List rounds;
    std::int64_t coins = 0;
    for (const int picks : goes) {
      const bool isLast = rounds.size() + 1 == goes.size();
      const Json::List values = DrawCoins(turn, rule, AtRound(rule["grows"], rounds.size()));
      for (int pick = 0; pick < picks; ++pick) coins += values[static_cast<size_t>(pick)].Long();
      const int marked = PlaceOfMark(turn, picks, static_cast<int>(values.size()), rule["markEnds"].Bool(), isLast);
      Json::List things;
      for (const Json& value : values) {
        things.push_back(Json{{"worth", value}, {"isMarked", static_cast<int>(things.size()) == marked}});
      }
      rounds.push_back(Json{{"round", rounds.size()},
                            {"picks", picks},
                            {"coins", values},
                            {"marked", std::vector<int>{marked}},
                            {"things", things}});
    }
    const std::int64_t times = AtRound(rule["times"], goes.size() - 1);
    turn.KeptIn(turn.part).Lay({{"goes", rounds}, {"goTimes", times}});
    turn.Set("goCoins", coins * times);
  }

  void Pay(Turn& turn) const override { turn.win += turn.step["goCoins"].Long(); }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& kept = std::as_const(turn.KeptIn(part));
    numbers["goes"] = kept["goes"].Items();
    numbers["goTimes"] = std::max<std::int64_t>(1, kept["goTimes"].Long());
  }

 private:
  // Of a list with a number for each round; those behind its end are like the last one.
  static std::int64_t AtRound(const Json& list, size_t round) {
    const Json::List& all = list.Items();
    return all.empty() ? 1 : all[std::min(round, all.size() - 1)].Long();
  }

  static Json::List DrawCoins(Turn& turn, const Json& rule, std::int64_t times) {
    std::vector<int> weights;
    for (const Json& each : rule["worth"].Items()) weights.push_back(each[1].Int());
    Json::List coins;
    while (static_cast<int>(coins.size()) < rule["of"].Int()) {
      const double bets = rule["worth"][static_cast<int>(turn.random.Weighted(weights))][0].Double();
      coins.emplace_back(times * std::llround(bets * static_cast<double>(turn.bet.total)));
    }
    return coins;
  }

  // What ends the game is the last thing that he finds; what leads on is anywhere among those of the round. Where he
  // finds none of them, it lies among the others.
  static int PlaceOfMark(Turn& turn, int picks, int things, bool markEnds, bool isLast) {
    if (markEnds && isLast) return picks - 1;
    return markEnds || isLast ? turn.random.Range(picks, things) : turn.random.Range(0, picks);
  }
};

static const NewMechanism<Targets> targets("targets", {"targets", "goes", "goCoins"});

}  // namespace Practice

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things of which the player picks some, each with several catches: buoys, floats, buckets. All of them are told at
// once, those of his picks first: he gets the same wherever he picks. There may be several rounds, and in some of his
// things lies something else, which he then plays: what that brings is known by then, too.
class Hauls : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const int picks = turn.step["hauls"].Int();
    if (picks == 0) return;
    const Json& all = turn.machine["features"][turn.part]["hauls"];
    if (!turn.step["holding"]) return turn.Set("hauled", DrawThings(turn, all, picks));
    Json::List rounds;
    for (const Json& held : turn.step["holding"].Items()) {
      rounds.push_back(DrawRound(turn, all, picks, held.ListOf<std::string>()));
      rounds.back()["round"] = rounds.size() - 1;
    }
    turn.Set("haulRounds", rounds);
  }

  void Pay(Turn& turn) const override {
    for (int thing = 0; thing < turn.step["hauls"].Int() && turn.step["hauled"]; ++thing) {
      for (const Json& coins : turn.step["hauled"][thing].Items()) turn.win += coins.Long();
    }
    std::int64_t won = 0;
    for (const Json& round : turn.step["haulRounds"].Items()) won += round["won"].Long();
    turn.win += won * Times(turn);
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
    numbers["haulRounds"] = turn.step["haulRounds"].Items();
    numbers["haulTimes"] = Times(turn);
  }

 private:
  static std::int64_t Times(const Turn& turn) {
    std::int64_t times = 1;
    for (const Json& round : turn.step["haulRounds"].Items()) times *= round["times"].Long();
    return times;
  }

  // One of [[2, 60], [5, 10]], and how often.
  static double DrawOne(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    return worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
  }
  static std::int64_t DrawCoins(Turn& turn, const Json& worth) {
    return std::llround(DrawOne(turn, worth) * static_cast<double>(turn.bet.total));
  }

  static Json::List DrawThings(Turn& turn, const Json& all, int picks) {
    Json::List hauled;
    for (int thing = 0; thing < std::max(picks, all["of"].Int()); ++thing) {
      Json::List catches;
      for (int left = turn.random.Range(all["catches"][0].Int(), all["catches"][1].Int() + 1); left > 0; --left) {
        catches.emplace_back(DrawCoins(turn, all["worth"]));
      }
      hauled.push_back(catches);
    }
    return hauled;
  }

  static Json::List Holding(const Json& coins, const Json& what) {
    Json::List thing = what["amongCoins"] ? coins.Items() : Json::List();
    thing.push_back(what["code"].Int());
    return thing;
  }

  // What is held takes the place of the coins, in the first of his things. Another one lies where he has not looked.
  static Json DrawRound(Turn& turn, const Json& all, int picks, const std::vector<std::string>& held) {
    Json::List hauled = DrawThings(turn, all, picks);
    Json round = {{"picks", picks}, {"times", 1}};
    std::int64_t won = 0;
    for (size_t place = 0; place < held.size(); ++place) {
      const Json& what = all["holds"][held[place]];
      if (!what) throw std::runtime_error("nothing that can be hauled holds \"" + held[place] + "\"");
      hauled[place] = Holding(hauled[place], what);
      if (!what["picks"]) continue;
      Json::List values;
      for (int i = 0; i < what["of"].Int(); ++i) {
        values.emplace_back(what["times"] ? std::llround(DrawOne(turn, what["times"]))
                                          : DrawCoins(turn, what["worth"]));
      }
      for (int i = 0; i < what["picks"].Int(); ++i) {
        what["times"] ? round["times"] = values[i] : round["won"] += values[i].Long();
      }
      round[held[place]] = {{"PicksPerCycle", what["picks"].Int()}, {"AvailablePicks", values}};
    }
    for (int thing = 0; thing < picks; ++thing) {
      for (const Json& coins : hauled[thing].Items()) won += std::max<std::int64_t>(0, coins.Long());
    }
    round["won"] += won;
    const auto& missed = all["holds"].Members();
    if (static_cast<int>(hauled.size()) > picks && !missed.empty()) {
      const int which = turn.random.Range(0, static_cast<int>(missed.size()));
      hauled.back() = Holding(hauled.back(), std::next(missed.begin(), which)->second);
    }
    round["hauled"] = hauled;
    return round;
  }
};

static const NewMechanism<Hauls> hauls("hauls", {"hauls", "hauled", "holding", "haulRounds"});

}  // namespace Practice

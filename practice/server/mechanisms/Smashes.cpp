#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things that hang there to be smashed, in several rounds. The player hits some of them, others fall by themselves, and
// all that is in these is his: coins, a game with coins to pick, or one more round. Each round pays once more than the
// one before.
class Smashes : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json::List& rounds = turn.step["smashes"].Items();
    if (rounds.empty()) return;
    std::int64_t coins = 0;
    Json::List told = {Json{{"AvailablePicks", Guests(turn, rounds.front()["picks"].Int())}}};
    for (size_t round = 0; round < rounds.size(); ++round) {
      const auto times = static_cast<std::int64_t>(round) + 1;
      told.push_back(Json{{"PicksPerCycle", rounds[round]["picks"]},
                          {"AvailablePicks", Hang(turn, rounds[round], times, round + 1 < rounds.size(), coins)}});
    }
    turn.KeptIn(turn.part)["smashed"] = told;
    turn.Set("smashedCoins", coins);
  }

  void Pay(Turn& turn) const override { turn.win += turn.step["smashedCoins"].Long(); }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& told = std::as_const(turn.KeptIn(part))["smashed"];
    numbers["smashed"] = told ? told : Json(Json::List());
  }

 private:
  static const Json& RuleOf(const Turn& turn) { return turn.machine["features"][turn.part]["hangs"]; }

  // How often each guest would have hit. The player gets the first number, whomever he picks.
  static Json::List Guests(Turn& turn, int picks) {
    Json::List others = RuleOf(turn)["guests"].Items();
    std::erase(others, Json(picks));
    turn.random.Shuffle(others);
    others.insert(others.begin(), Json(picks));
    Json::List told;
    for (const Json& each : others) told.push_back(Json{{"BonusInitiationValue", each}});
    return told;
  }

  static std::int64_t Worth(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    const double bets = worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
    return std::llround(bets * static_cast<double>(turn.bet.total));
  }

  // What the player gets comes first, and then what he misses.
  static Json::List Hang(Turn& turn, const Json& round, std::int64_t times, bool leadsOn, std::int64_t& coins) {
    const int picks = round["picks"].Int(), falls = round["falls"].Int();
    Json::List won;
    for (int i = leadsOn + round["coins"].Bool(); i < picks + falls; ++i) {
      won.push_back(Json{{"PickValue", Worth(turn, RuleOf(turn)["worth"])}, {"PickType", "Credit"}});
      coins += times * won.back()["PickValue"].Long();
    }
    if (leadsOn) won.push_back(Json{{"PickType", "NextRound"}});
    if (round["coins"].Bool()) {
      won.push_back(Json{{"PickType", "CoinGame"}, {"SubBonusData", {{"CoinGamePicks", Coins(turn)}}}});
      coins += times * won.back()["SubBonusData"]["CoinGamePicks"]["CoinValue"][0].Long();
    }
    turn.random.Shuffle(won);
    for (int i = 0; i < picks + falls; ++i) {
      won[static_cast<size_t>(i)]["BonusTotal"]["Multiplier"] = times;
      if (i >= picks) won[static_cast<size_t>(i)]["PinataFell"] = true;
    }
    Json::List missed;
    if (!leadsOn) missed.push_back(Json{{"PickType", "NextRound"}});
    if (!round["coins"].Bool()) missed.push_back(Json{{"PickType", "CoinGame"}});
    while (static_cast<int>(won.size() + missed.size()) < RuleOf(turn)["of"].Int()) {
      missed.push_back(Json{{"PickValue", Worth(turn, RuleOf(turn)["worth"])}, {"PickType", "Credit"}});
    }
    turn.random.Shuffle(missed);
    won.insert(won.end(), missed.begin(), missed.end());
    return won;
  }

  // The first one is the player's. The best of them is gold.
  static Json Coins(Turn& turn) {
    const Json& rule = RuleOf(turn)["coins"];
    std::vector<std::int64_t> values;
    while (static_cast<int>(values.size()) < rule["of"].Int()) values.push_back(Worth(turn, rule["worth"]));
    Json::List isGold;
    for (const std::int64_t value : values) isGold.emplace_back(value == std::ranges::max(values));
    return {{"CoinValue", values}, {"GoldCoin", isGold}};
  }
};

static const NewMechanism<Smashes> smashes("smashes", {"smashes", "smashedCoins", "hangs"});

}  // namespace Practice

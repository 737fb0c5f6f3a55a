#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// One of a list of things, each with how often it comes; those that are worth something are so in whole bets.
static Json SaidOnThePhone(const Turn& turn, const Json& things) {
  std::vector<int> weights;
  for (const Json& each : things.Items()) weights.push_back(each[1].Int());
  return things[static_cast<int>(turn.random.Weighted(weights))][0];
}
static std::int64_t CoinsOfCall(const Turn& turn, const Json& bets) {
  return std::llround(bets.Double() * static_cast<double>(turn.bet.total));
}

// Telephones that all call somebody, again and again. A call brings coins, or the line is busy; a telephone that nobody
// answers is silent from then on.
class Calls : public Mechanism {
 public:
  // Whoever comes back in the middle of it hears once more where they are.
  void Begin(Turn& turn) const override {
    if (turn.step["calls"]) turn.KeptIn(turn.part)["phones"] = turn.Reply()["SpinResult"]["Winnings"]["ScatterWins"];
  }

  void Settled(Turn& turn) const override {
    const Json& calls = turn.step["calls"];
    if (!calls) return;
    std::int64_t coins = 0;
    Json::List told;
    for (const Json& spin : calls.IsList() ? calls.Items() : Dial(turn, calls.Int())) {
      Json::List texts;
      for (const Json& call : spin.Items()) {
        const std::int64_t brought = call.Text().empty() ? CoinsOfCall(turn, call) : 0;
        texts.emplace_back(call.Text().empty() ? std::to_string(brought) : call.Text());
        coins += brought;
      }
      told.emplace_back(texts);
    }
    turn.KeptIn(turn.part)["calls"] = told;
    turn.Set("brought", coins);
  }

  void Pay(Turn& turn) const override {
    turn.win += turn.step["brought"].Long();
    if (turn.step["calls"]) turn.Reply()["SpinResult"]["Winnings"]["ScatterWins"] = turn.KeptIn(turn.part)["phones"];
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    if (turn.machine["features"][part]["dials"]) numbers["calls"] = std::as_const(turn.KeptIn(part))["calls"].Items();
  }

 private:
  // Somebody answers.
  static Json::List Dial(const Turn& turn, int phones) {
    const auto brings = [](const Json& call) { return call.Text().empty(); };
    while (true) {
      const Json::List spins = DialOnce(turn, phones);
      if (std::ranges::any_of(spins, [&](const Json& spin) { return std::ranges::any_of(spin.Items(), brings); })) {
        return spins;
      }
    }
  }

  static Json::List DialOnce(const Turn& turn, int phones) {
    const Json& rule = turn.machine["features"][turn.part]["dials"];
    Json::List spins;
    Json::List last(static_cast<size_t>(phones), Json("R"));
    while (std::ranges::count(last, Json("N")) < phones && static_cast<int>(spins.size()) < rule["most"].Int()) {
      for (Json& call : last) {
        if (call.Text() != "N") call = SaidOnThePhone(turn, rule["says"]);
      }
      spins.emplace_back(last);
    }
    return spins;
  }
};

static const NewMechanism<Calls> calls("calls", {"calls", "brought", "dials"});

// Neighbours in a ring. The player says who begins to gossip; each calls the next one and pays what he is worth, adds
// calls, or multiplies all of it.
class Gossip : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json& gossip = turn.step["gossips"];
    if (!gossip) return;
    const Json::List ring = gossip["ring"] ? gossip["ring"].Items() : Ring(turn);
    const int count = static_cast<int>(ring.size());
    const int picked = std::clamp(std::atoi(turn.answer.c_str()), 0, count - 1);
    Json::List values(ring.size());
    std::int64_t coins = 0, times = 1;
    int calls = gossip["calls"].Int();
    for (int call = 0; call < std::max(calls, count); ++call) {
      const Json& neighbour = ring[static_cast<size_t>(call % count)];
      const std::int64_t worth = CoinsOfCall(turn, neighbour["worth"]);
      const int more = neighbour["more"].Int(), multiplies = neighbour["times"].Int();
      std::string text = multiplies > 0 ? std::to_string(multiplies) + "X" : std::to_string(worth);
      if (more > 0) text += "_" + std::to_string(more);
      values[static_cast<size_t>((picked + call) % count)] = text;
      if (call >= calls) continue;
      calls += more;
      coins += worth;
      if (times == 1 && multiplies > 0) times = multiplies;
    }
    turn.KeptIn(turn.part)["gossip"] = {{"gossipFrom", picked}, {"gossipCalls", gossip["calls"]}, {"gossip", values}};
    turn.Set("gossiped", coins * times);
    turn.Set("SpinResult", turn.machine["features"][turn.part]["neighbours"]["tells"]);
  }

  void Pay(Turn& turn) const override { turn.win += turn.step["gossiped"].Long(); }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    if (!turn.machine["features"][part]["neighbours"]) return;
    numbers.Lay({{"gossipFrom", 0}, {"gossipCalls", 0}, {"gossip", Json::List()}});
    numbers.Lay(std::as_const(turn.KeptIn(part))["gossip"]);
  }

 private:
  // Some of them have more to offer than coins.
  static Json::List Ring(Turn& turn) {
    const Json& rule = turn.machine["features"][turn.part]["neighbours"];
    Json::List ring = rule["special"].Items();
    while (static_cast<int>(ring.size()) < rule["of"].Int())
      ring.push_back(Json{{"worth", SaidOnThePhone(turn, rule["worth"])}});
    turn.random.Shuffle(ring);
    return ring;
  }
};

static const NewMechanism<Gossip> gossip("gossip", {"gossips", "gossiped", "neighbours"});

}  // namespace Practice

#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A pot beside the reels, into which certain symbols throw coins, or the chips that lie on them. Each is worth a share
// of the bet that has brought it. When the pot is full, the next spin breaks it, whatever chance says, and the player
// has all that was in it. Where it leads to a bonus instead, a higher bet needs more coins of smaller ones: else
// players would fill it with those, and then play for the highest jackpots.
class Pots : public Mechanism {
 public:
  std::string Due(const Machine& machine, const Bet& bet, const Json& keptForGood, const Json&) const override {
    const Json& pot = machine["pot"];
    return pot && IsFull(pot, keptForGood["pot"], bet) ? pot["full"].Text() : "";
  }

  void Pay(Turn& turn) const override {
    const Json& pot = turn.machine["pot"];
    if (!pot) return;
    const int holds = pot["holds"].Int();
    const auto worth = std::llround(pot["worth"].Double() * static_cast<double>(turn.bet.total));
    Json& kept = turn.KeptForGood()["pot"];
    const auto fall = [&](int coins) {
      kept["bets"] += coins * turn.bet.total;
      coins = std::min(coins, holds - kept["coins"].Int());
      kept["coins"] += coins;
      kept["worth"] += coins * worth;
    };
    if (!kept) fall(pot["starts"].Int());
    kept["pays"] = 0;
    if (turn.step["name"] == pot["full"]) {
      fall(holds);  // somebody has asked for this outcome before its time
      turn.win += kept["worth"].Long();
      kept = {{"coins", 0}, {"worth", 0}, {"bets", 0}, {"pays", kept["worth"]}};
    } else if (turn.part == Turn::base) {
      fall(Thrown(turn));
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& pot = turn.machine["pot"];
    if (!pot) return;
    const Json& kept = turn.KeptForGood()["pot"];
    numbers["pot"] = {{"Coins", kept["coins"].Int()},
                      {"Worth", kept["worth"].Long()},
                      {"IsFull", IsFull(pot, kept, turn.bet)},
                      {"Pays", kept["pays"].Long()},
                      {"Breaks", kept["pays"].Long() > 0}};
  }

 private:
  static bool IsFull(const Json& pot, const Json& kept, const Bet& bet) {
    const std::int64_t holds = pot["holds"].Long();
    return pot["worth"] ? kept["coins"].Long() >= holds : kept["bets"].Long() >= holds * bet.total;
  }
  // By the chips, or by the symbols in view.
  static int Thrown(const Turn& turn) {
    const Json& pot = turn.machine["pot"];
    if (!pot["symbol"]) return static_cast<int>(std::ranges::count(turn.Kept()["chips"].Items(), Json(1)));
    std::ptrdiff_t coins = 0;
    for (const int reel : pot["reels"].ListOf<int>()) {
      const Json& symbols = std::as_const(turn.Reply())["SpinResult"]["SymbolWindow"][std::to_string(reel)];
      coins += std::ranges::count(symbols.Items(), pot["symbol"]);
    }
    return static_cast<int>(coins);
  }
};

static const NewMechanism<Pots> pots("pots", {});

}  // namespace Practice

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A pot beside the reels, into which certain symbols throw coins, or the chips that lie on them. Each is worth a share
// of the bet that has brought it. When the pot is full, the next spin breaks it, whatever chance says, and the player
// has all that was in it. Where it leads to a bonus instead, that has the jackpots of the average bet of its coins:
// else players would fill it with small bets, and then play for the highest jackpots.
class Pots : public Mechanism {
 public:
  // Before the first spin no reply tells the game that there is one, and what lies there already.
  void Complete(Json& table) const override {
    const Json pot = std::as_const(table)["pot"];
    if (!pot) return;
    const int coins = pot["starts"].Int();
    const std::string worth = fmt::format("={}*bet", coins * pot["worth"].Double());
    table["machineInfo"]["Pot"] = {{"Coins", coins}, {"Worth", worth}};
  }

  std::string Due(const Machine& machine, const Json& keptForGood, const Json&) const override {
    const Json& pot = machine["pot"];
    return pot && keptForGood["pot"]["coins"].Int() >= pot["holds"].Int() ? pot["full"].Text() : "";
  }

  void Pay(Turn& turn) const override {
    const Json& pot = turn.machine["pot"];
    if (!pot) return;
    const int holds = pot["holds"].Int();
    const auto worth = std::llround(pot["worth"].Double() * static_cast<double>(turn.bet.total));
    Json& kept = turn.KeptForGood()["pot"];
    const auto fall = [&](int coins) {
      coins = std::clamp(coins, 0, std::max(0, holds - kept["coins"].Int()));  // it may have held more once
      kept["bets"] += coins * turn.bet.total;
      kept["coins"] += coins;
      kept["worth"] += coins * worth;
      return coins;
    };
    if (!kept) fall(pot["starts"].Int());
    if (!kept["bets"]) kept["bets"] = kept["coins"].Long() * turn.bet.total;  // an older version didn't count them
    kept["pays"] = 0;
    if (turn.step["name"] == pot["full"]) {
      fall(holds);  // somebody has asked for this outcome before its time
      turn.win += kept["worth"].Long();
      if (!pot["worth"]) turn.PlayForJackpotsOf(Average(turn, kept["bets"].Long() / holds));
      kept = {{"coins", 0}, {"worth", 0}, {"bets", 0}, {"pays", kept["worth"]}};
    } else if (turn.part == Turn::base) {
      const int thrown = Thrown(turn), left = thrown - fall(thrown);
      kept["worth"] += left * worth;  // without room for them they are paid with the others
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& pot = turn.machine["pot"];
    if (!pot) return;
    const Json& kept = turn.KeptForGood()["pot"];
    numbers["pot"] = {{"Coins", kept["coins"].Int()},
                      {"Worth", kept["worth"].Long()},
                      {"IsFull", kept["coins"].Int() >= pot["holds"].Int()},
                      {"Pays", kept["pays"].Long()},
                      {"Breaks", kept["pays"].Long() > 0}};
  }

 private:
  // Between two bets chance decides, the nearer one more often: nobody gains or loses by changing his bet.
  static int Average(const Turn& turn, std::int64_t total) {
    const int bets = static_cast<int>(turn.machine.Info()["BetStops"].Items().size());
    int stop = 0;
    while (stop + 1 < bets && turn.machine.BetAt(stop + 1).total <= total) ++stop;
    const auto lower = static_cast<int>(turn.machine.BetAt(stop).total);
    if (stop + 1 == bets || total <= lower) return stop;
    return stop + (turn.random.Range(lower, static_cast<int>(turn.machine.BetAt(stop + 1).total)) < total);
  }
  // By the chips, or by the symbols that land. What lies on them later throws nothing.
  static int Thrown(const Turn& turn) {
    const Json& pot = turn.machine["pot"];
    if (!pot["symbol"]) return static_cast<int>(std::ranges::count(turn.Kept()["chips"].Items(), Json(1)));
    const Machine::Window landed =
        turn.machine.StripsAt(turn.machine.SceneOf(turn.part), turn.step["stops"].ListOf<int>(), turn.step);
    std::ptrdiff_t coins = 0;
    for (const int reel : pot["reels"].ListOf<int>())
      coins += std::ranges::count(landed.at(reel), pot["symbol"].Text());
    return static_cast<int>(coins);
  }
};

static const NewMechanism<Pots> pots("pots", {});

}  // namespace Practice

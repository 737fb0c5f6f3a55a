#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Somebody walks over the reels as they stand, and is a wild on each cell in turn. Each pays by itself what it wins
// there.
class Walks : public Mechanism {
 public:
  double MissedBy(const Machine& machine, const Json& wish, const Json&, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>&) const override {
    const Json& range = wish["walks"];
    if (!range || !HasWhatLeadsThere(machine, wish, window)) return 0;
    const Bet bet = machine.BetAt(0);
    std::int64_t coins = 0;
    ForEachCell(machine, window, bet, [&](int, int, const Win& win) { coins += win.amount * win.times; });
    const double paid = static_cast<double>(coins) / static_cast<double>(bet.total);
    return std::max({0.0, range[0].Double() - paid, paid - range[1].Double()});
  }

  // The last reply still says how the reels stand.
  void Settled(Turn& turn) const override {
    if (!turn.step["walks"]) return;
    Machine::Window window;
    for (const auto& [reel, symbols] : std::as_const(turn.Reply())["SpinResult"]["SymbolWindow"].Members()) {
      window.push_back(symbols.ListOf<std::string>());
    }
    Json walk = {{"TotalQuiXandorWin", 0}};
    for (size_t reel = 0; reel < window.size(); ++reel) {
      for (size_t row = 0; row < window[reel].size(); ++row) {
        const std::string cell = CellAt(static_cast<int>(reel), static_cast<int>(row));
        walk[cell]["QuiXandorWinnings"][cell + "Total"] = 0;
      }
    }
    ForEachCell(turn.machine, window, turn.bet, [&](int reel, int row, const Win& win) {
      const std::string cell = CellAt(reel, row);
      Json& winnings = walk[cell]["QuiXandorWinnings"];
      Turn::AddWin(winnings, win, win.times);
      winnings[cell + "Total"] += win.amount * win.times;
      walk["TotalQuiXandorWin"] += win.amount * win.times;
    });
    turn.Set("walked", walk);
  }

  void Pay(Turn& turn) const override {
    const Json& walk = turn.step["walked"];
    if (!walk) return;
    turn.win += walk["TotalQuiXandorWin"].Long();
    turn.Reply()["SpinResult"]["QuixandorBonusParameters"] = walk;
  }

 private:
  // Before that nobody needs to walk.
  static bool HasWhatLeadsThere(const Machine& machine, const Json& wish, const Machine::Window& window) {
    return std::ranges::all_of(machine["scatterPays"].Members(), [&](const auto& scatter) {
      std::ptrdiff_t seen = 0;
      for (const auto& reel : window) seen += std::ranges::count(reel, scatter.first);
      return !wish[scatter.first] || seen == wish[scatter.first].Int();
    });
  }

  static std::string CellAt(int reel, int row) { return "Wild_X_" + std::to_string(reel) + "Y_" + std::to_string(row); }

  template <class Visit>
  static void ForEachCell(const Machine& machine, Machine::Window window, const Bet& bet, const Visit& visit) {
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        const std::string beneath = std::exchange(window[reel][row], machine["wild"].Text());
        for (const Win& win : machine.WinsIn(window, bet)) {
          const bool isHere = std::ranges::count(win.places, std::vector<int>{reel, row}) > 0;
          if (isHere && win.amount > 0) visit(reel, row, win);
        }
        window[reel][row] = beneath;
      }
    }
  }
};

static const NewMechanism<Walks> walks("walks", {"walks", "walked"});

}  // namespace Practice

#include <set>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Symbols that stay for some spins after a win. Meanwhile their wins pay more. Each bet has its own.
class StayingWinners : public Mechanism {
 public:
  std::int64_t TimesOf(const Turn& turn, const Win& win) const override {
    for (const Json& stay : StaysIn(turn).Items()) {
      if (stay["SymbolName"].Text() == win.name && SpinsLeft(turn, win.name) > 0) return stay["Multiplier"].Long();
    }
    return 1;
  }

  void Pay(Turn& turn) const override {
    const Json& stays = StaysIn(turn);
    if (!stays) return;
    const std::vector<std::string> activated = turn.step["activates"].ListOf<std::string>();
    std::set<std::string> won(activated.begin(), activated.end());
    for (const auto& [line, win] : turn.Reply()["SpinResult"]["Winnings"]["PaylineWins"].Members()) {
      won.insert(win["WinName"].Text());
    }
    Json::List states;
    for (const Json& stay : stays.Items()) {
      const Json& symbol = stay["SymbolName"];
      const int left = SpinsLeft(turn, symbol.Text());
      Json state = {{"SymbolName", symbol}};
      if (won.contains(symbol.Text())) {
        state["SpinsWon"] = stay["MaxSpins"];
      } else if (left > 0) {
        state["SpinsRemaining"] = turn.step["stops"] ? left - 1 : left;
      }
      states.push_back(state);
    }
    turn.SavedState() = turn.Reply()["SpinEffects"]["SavedStates"] = states;
    if (!activated.empty()) turn.Reply()["SpinResult"]["ActivatedMultipliers"] = activated;
  }

 private:
  // Those of the part of the game; a bonus "FreeGames.Wheel" has those of the free games.
  static const Json& StaysIn(const Turn& turn) {
    return turn.machine.Info()[turn.part.substr(0, turn.part.find('.'))]["RepeatingWinMultipliers"]["FeatureConfig"];
  }
  static int SpinsLeft(const Turn& turn, const std::string& symbol) {
    for (const Json& state : std::as_const(turn.SavedState()).Items()) {
      if (state["SymbolName"].Text() == symbol) return std::max(state["SpinsWon"].Int(), state["SpinsRemaining"].Int());
    }
    return 0;
  }
};

static const NewMechanism<StayingWinners> stayingWinners("stayingWinners", {"activates"});

}  // namespace Practice

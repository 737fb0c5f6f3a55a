#include <algorithm>

#include "practice/server/Mechanism.h"

namespace Practice {

// Symbols that don't match and pay together all the same: sevens of any colour. Where a line pays more for what is
// alike on it, it does so.
class Mixes : public Mechanism {
 public:
  void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    for (const auto& [name, symbols] : machine["mixes"].Members()) {
      int line = 0;
      for (const auto& [number, rows] : machine.Info()["Paylines"]["Patterns"].Members()) {
        Win win = WinOn(rows, machine, symbols.Items(), window);
        win.line = line++;
        win.name = name;
        const Json::List& pays = machine["linePays"][name].Items();
        const size_t alike = win.places.size(), fewest = static_cast<size_t>(machine["fewestAlike"].Int());
        if (alike < fewest) continue;
        win.amount = bet.perLine * pays.at(std::min(alike - fewest, pays.size() - 1)).Long();
        const auto before = std::ranges::find_if(
            wins, [&](const Win& each) { return each.type == Win::Line && each.line == win.line; });
        if (before == wins.end()) {
          wins.push_back(win);
        } else if (before->amount * before->times < win.amount * win.times) {
          *before = win;
        }
      }
    }
  }

 private:
  static Win WinOn(const Json& rows, const Machine& machine, const Json::List& symbols, const Machine::Window& window) {
    Win win{Win::Line};
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      const std::string& symbol = window[reel].at(rows[reel].Int());
      const std::int64_t times = machine.TimesOf(symbol);
      if (times == 0 && std::ranges::count(symbols, Json(symbol)) == 0) break;
      win.times *= std::max<std::int64_t>(1, times);
      win.places.push_back({reel, rows[reel].Int()});
    }
    return win;
  }
};

static const NewMechanism<Mixes> mixes("mixes", {});

}  // namespace Practice

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A symbol that leads somewhere on the lines, once for each line that it wins. It never does so by chance.
class LeadingLines : public Mechanism {
 public:
  double MissedBy(const Machine& machine, const Json& wish, const Json&, const std::vector<int>&,
                  const Machine::Window&, const std::vector<Win>& wins) const override {
    const std::string& symbol = machine["leadsOnLines"].Text();
    if (symbol.empty()) return 0;
    const auto lines = std::ranges::count(wins, symbol, &Win::name);
    return 1000.0 * std::abs(static_cast<double>(lines - wish["leadingLines"].Int()));
  }

  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    const std::string& symbol = turn.machine["leadsOnLines"].Text();
    if (symbol.empty()) return;
    int lines = 0;
    for (const auto& [line, win] : std::as_const(turn.Reply())["SpinResult"]["Winnings"]["PaylineWins"].Members()) {
      lines += win["WinName"].Text() == symbol;
    }
    numbers["leadingLines"] = lines;
  }
};

static const NewMechanism<LeadingLines> leadingLines("leadingLines", {"leadsOnLines", "leadingLines"});

}  // namespace Practice

#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Symbols that leave a trace where they land, for as long as a feature goes on. In its last step every trace becomes
// what the outcome says: lips leave kisses, and kisses become wilds.
class Traces : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    const Json run = turn.KeptIn(turn.part);
    if (!run["traces"] || !turn.step["stops"] || turn.StepsLeftIn(turn.part) > 0) return;
    Json::List puts;
    for (const Json& place : run["traced"].Items())
      puts.push_back(Json::List{place[0], place[1], run["traces"]["become"]});
    turn.Set("puts", puts);
  }

  void Pay(Turn& turn) const override {
    if (turn.step["traces"]) turn.KeptIn(turn.step["feature"].Text())["traces"] = turn.step["traces"];
    Json& run = turn.KeptIn(turn.part);
    const Json symbol = std::as_const(run)["traces"]["symbol"];
    if (!symbol || turn.StepsLeftIn(turn.part) == 0) return;  // nothing comes of what the last step leaves
    for (const auto& [reel, symbols] : std::as_const(turn.Reply())["SpinResult"]["SymbolWindow"].Members()) {
      for (int row = 0; row < static_cast<int>(symbols.Items().size()); ++row) {
        const Json place = std::vector<int>{std::stoi(reel), row};
        if (symbols[row] == symbol && std::ranges::count(run["traced"].Items(), place) == 0) run["traced"].Add(place);
      }
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& run = turn.KeptIn(part);
    numbers["traced"] = run["traced"].Items();
    numbers["tracesAreDue"] = run["traces"] && turn.StepsLeftIn(part) == 0;
  }
};

static const NewMechanism<Traces> traces("traces", {"traces"});

}  // namespace Practice

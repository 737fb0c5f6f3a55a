#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// One symbol that is put over a whole reel, whatever has landed there.
class FullReels : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    const Json fills = turn.step["fills"];
    if (!fills) return;
    Json::List puts;
    const int reel = fills[0].Int(), rows = turn.machine.RowsOf(reel, turn.machine.SceneOf(turn.part), turn.step);
    for (int row = 0; row < rows; ++row) puts.push_back(Json::List{reel, row, fills[1]});
    turn.Set("puts", puts);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& fills = turn.step["fills"];
    Json::List names;
    if (fills && turn.step["stops"].IsList()) {
      const auto strips =
          turn.machine.StripsAt(turn.machine.SceneOf(turn.part), turn.step["stops"].ListOf<int>(), turn.step);
      for (const std::string& name : strips.at(fills[0].Int())) names.push_back(name);
    }
    numbers["filled"] = names;
    numbers["fillPays"] = fills ? turn.machine.TimesOf(fills[1].Text()) : 0;
  }
};

static const NewMechanism<FullReels> fullReels("full reels", {"fills"});

}  // namespace Practice

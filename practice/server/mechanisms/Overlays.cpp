#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// What lies on the symbols, which pay as they are, each on another reel: embers, coins. It tells games of that and of
// what the step puts there instead of the symbols.
class Overlays : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    const Json& lays = turn.step["lays"];
    if (!lays.IsObject()) return;
    turn.Set("lays",
             turn.machine.ChoosePlaces(turn.machine.SceneOf(turn.part), lays, turn.step, {}, turn.random, true));
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json &puts = turn.step["puts"], &lays = turn.step["lays"];
    Json::List draws, places;
    for (const Json& put : puts.Items()) {
      const std::int64_t times = turn.machine.TimesOf(put[2].Text());
      draws.push_back(Json{{"Properties", Json::List{put[0], put[1]}}, {"Multiplier", times}});
    }
    for (const Json& lay : lays.Items()) places.push_back(Json::List{lay[0], lay[1]});
    numbers.Lay(
        {{"overlays", Turn::ByPlace(puts)}, {"laid", Turn::ByPlace(lays)}, {"draws", draws}, {"places", places}});
  }
};

static const NewMechanism<Overlays> overlays("overlays", {"lays"});

}  // namespace Practice

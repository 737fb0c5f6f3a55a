#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Some reels or cells turn again, the others stay as they have stopped. The game hears with the step before which ones
// it will be, and then only their stops.
class Respins : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    const Json::List& again = turn.step["again"].Items();
    if (again.empty()) return;
    Json::List stops = turn.Kept()["stops"].Items(), own = turn.step["stops"].Items();
    for (size_t i = 0; i < again.size(); ++i) stops.at(again[i].Int()) = own.empty() ? Json(-1) : own.at(i);
    turn.Set(own.empty() ? "keeps" : "stops", stops);
  }

  void Settled(Turn& turn) const override {
    if (turn.step["stops"]) turn.Kept()["stops"] = turn.step["stops"];
    if (turn.Steps().empty()) return;
    Json& next = turn.Steps()[0]["again"];
    if (!next || next.IsList()) return;
    std::vector<int> reels(turn.Kept()["stops"].Items().size());
    for (size_t i = 0; i < reels.size(); ++i) reels[i] = static_cast<int>(i);
    turn.random.Shuffle(reels);
    reels.resize(std::min(reels.size(), static_cast<size_t>(next.Int())));
    std::ranges::sort(reels);
    next = reels;
  }

  void Pay(Turn& turn) const override {
    const Json::List& again = turn.step["again"].Items();
    if (again.empty()) return;
    Json& stops = turn.Reply()["SpinResult"]["ReelStops"] = Json::List();
    for (const Json& reel : again) stops.Add(turn.step["stops"][reel.Int()]);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json::List& steps = turn.Steps();
    numbers["stops"] = turn.Kept()["stops"];
    numbers["again"] = steps.empty() ? Json::List() : std::as_const(steps[0])["again"].Items();
  }
};

static const NewMechanism<Respins> respins("respins", {"again", "keeps"});

}  // namespace Practice

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things that lie hidden in a feature, in an order that nobody knows: presents, scratch cards. Each of its steps opens
// one.
class HiddenThings : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    turn.KeptIn(turn.part)["opened"] += 1;
    const std::string& feature = turn.step["feature"].Text();
    const Json& deals = turn.step["deals"] ? turn.step["deals"] : turn.machine["features"][feature]["deals"];
    if (!deals) return;
    Json::List dealt = turn.Reckon(deals).Items();
    turn.random.Shuffle(dealt);
    turn.KeptIn(feature)["dealt"] = dealt;
    turn.KeptIn(feature)["opened"] = 0;
  }

  // What was left closed is shown in the end.
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& run = turn.KeptIn(part);
    Json::List dealt = run["dealt"].Items();
    const size_t opened = std::min(dealt.size(), static_cast<size_t>(run["opened"].Int()));
    if (opened > 0) numbers["opened"] = dealt[opened - 1];
    if (turn.StepsLeftIn(part) > 0) dealt.resize(opened);
    numbers["dealt"] = dealt;
  }
};

static const NewMechanism<HiddenThings> hiddenThings("hiddenThings", {"deals"});

}  // namespace Practice

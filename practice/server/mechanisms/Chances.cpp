#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A step that may go one of several ways, whatever has led to it. All steps of a feature may have the same ones.
class Chances : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    const Json ways = turn.step["oneOf"] ? turn.step["oneOf"] : turn.machine["features"][turn.part]["oneOf"];
    if (ways.Items().empty()) return;
    std::vector<int> weights;
    for (const Json& way : ways.Items()) weights.push_back(way["weight"].Int());
    const Json& drawn = ways[static_cast<int>(turn.random.Weighted(weights))];
    for (const auto& [word, value] : drawn.Members()) {
      if (word == "weight") continue;
      Json own = turn.step[word];  // what all ways have in common
      own.Lay(value);
      turn.Set(word, own);
    }
  }
};

static const NewMechanism<Chances> chances("chances", {"oneOf"});

}  // namespace Practice

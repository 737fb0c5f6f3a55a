#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// The stacks of the spin that was paid for. Games that come back to it from a bonus want to hear of them again.
class BaseStacks : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    if (turn.part == Turn::base) turn.Kept()["baseStacks"] = turn.step["SpinEffects"]["KingStacks"];
  }
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& stacks = turn.Kept()["baseStacks"];
    numbers["baseStacks"] = stacks ? stacks : Json(Json::Object());
  }
};

static const NewMechanism<BaseStacks> baseStacks("base stacks", {});

}  // namespace Practice

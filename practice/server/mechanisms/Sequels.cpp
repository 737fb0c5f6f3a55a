#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// One spin wins two features: the second one begins when the first is over.
class Sequels : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    for (const auto& [part, steps] : std::as_const(turn.step)["sequel"].Members()) {
      for (Json step : steps.Items()) {
        step["part"] = part;
        turn.Steps().push_back(std::move(step));
      }
    }
  }
};

static const NewMechanism<Sequels> sequels("sequels", {"sequel"});

}  // namespace Practice

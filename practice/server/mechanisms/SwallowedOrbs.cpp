#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Somebody swallows the heaviest orb that holds coins, and has to give it back: it pays twice. On the reels that is all
// it pays; in a feature of orbs that stay it happens with the last turn, before they are counted.
class SwallowedOrbs : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const bool isLastTurn = turn.machine["features"][turn.part]["swallows"].Bool() && turn.StepsLeftIn(turn.part) == 0;
    if (!turn.step["swallows"].Bool() && !isLastTurn) return;
    Json* heaviest = nullptr;
    for (Json& cell : turn.Kept()["cells"].Items()) {
      const bool holdsCoins = cell["held"].Bool() && !std::as_const(cell)["jackpot"];
      if (holdsCoins && (!heaviest || cell["worth"].Long() > (*heaviest)["worth"].Long())) heaviest = &cell;
    }
    if (!heaviest) return;
    (*heaviest)["worth"] = 2 * (*heaviest)["worth"].Long();
    turn.Set("swallowed", *heaviest);
  }

  void Pay(Turn& turn) const override {
    if (turn.step["swallows"].Bool()) turn.win += turn.step["swallowed"]["worth"].Long();
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& orb = turn.step["swallowed"];
    numbers["swallowed"] = orb ? Json::List{orb} : Json::List();
  }
};

static const NewMechanism<SwallowedOrbs> swallowedOrbs("swallowed orbs", {"swallows", "swallowed"});

}  // namespace Practice

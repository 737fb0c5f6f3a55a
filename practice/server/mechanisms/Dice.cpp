#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Dice that lie on the middle reels. Two side by side lead to a table, on which the player throws them.
class Dice : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const int reels = std::max(0, static_cast<int>(turn.step["stops"].Items().size()) - 2);
    const int dice = turn.step["dice"].Int();
    Json::List flags(reels, Json(0));
    const int first = turn.random.Range(0, dice > 0 ? reels - dice + 1 : 1);
    for (int i = 0; i < dice; ++i) flags.at(first + i) = 1;
    turn.Set("diceOnReels", flags);
    if (turn.step["throws"] && !turn.step["thrown"]) {
      turn.Set("thrown", Json::List{turn.random.Range(1, 7), turn.random.Range(1, 7)});
    }
  }

  void Pay(Turn& turn) const override {
    if (!turn.step["throws"]) return;
    const int one = turn.step["thrown"][0].Int(), other = turn.step["thrown"][1].Int();
    if (one + other == 12) {
      turn.Hit(turn.step["throws"].Text());
    } else {
      turn.win += (one + other) * (one == other ? 2 : 1) * turn.bet.total;
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    numbers["dice"] = turn.step["diceOnReels"];
    numbers["thrown"] = turn.step["thrown"].Items();
  }
};

static const NewMechanism<Dice> dice("dice", {"dice", "throws", "thrown", "diceOnReels"});

}  // namespace Practice

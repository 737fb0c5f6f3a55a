#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A bonus that several ways have won at once pays for each of them. So does whatever else it leads to.
class Initiations : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    if (turn.part == Turn::base) turn.Kept()["initiations"] = std::max(1, turn.step["initiations"].Int());
  }
  // Reels say themselves how many times they pay.
  void Pay(Turn& turn) const override {
    if (turn.part != Turn::base && !turn.step["stops"]) turn.win *= NumberOf(turn);
  }
  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    numbers["initiations"] = NumberOf(turn);
    numbers["wonInBonuses"] = numbers["before"].Long() + numbers["won"].Long() - numbers["baseWin"].Long();
  }

 private:
  static int NumberOf(const Turn& turn) { return std::max(1, std::as_const(turn.Kept())["initiations"].Int()); }
};

// By its name it comes behind all others: what they pay is multiplied.
static const NewMechanism<Initiations> initiations("winsSeveralTimes", {"initiations"});

}  // namespace Practice

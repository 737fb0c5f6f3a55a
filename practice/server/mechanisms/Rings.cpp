#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A wheel of three rings, whose values stand in "machineInfo". They add up, multiply, or are the digits of one number,
// and pay so many bets on a line.
class Rings : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    if (!turn.step["rings"] || turn.step["ringStops"]) return;
    Json::List stops;
    for (int ring = 0; ring < 3; ++ring) {
      stops.push_back(turn.random.Range(0, static_cast<int>(ValuesOn(turn, ring).Items().size())));
    }
    turn.Set("ringStops", stops);
  }

  void Pay(Turn& turn) const override {
    if (!turn.step["rings"]) return;
    const std::string& type = turn.step["rings"].Text();
    const std::string outer = TextAt(turn, 0);
    const std::int64_t middle = std::stoll(TextAt(turn, 1)), inner = std::stoll(TextAt(turn, 2));
    const std::int64_t value = std::stoll(outer), sum = inner + middle;
    const bool multiplies = outer.ends_with('x');
    turn.win += turn.bet.perLine * (type == "Build" ? inner + 10 * middle + 100 * value
                                    : multiplies    ? sum * value
                                                    : sum + value);
    turn.Reply()["SpinResult"]["QVXParameters"] = {{"WheelType", type}, {"WheelStops", turn.step["ringStops"]}};
  }

 private:
  // From the outside.
  static const Json& ValuesOn(const Turn& turn, int ring) {
    return turn.machine.Info()["QVX"][turn.step["rings"].Text() + "SegmentValues"][std::to_string(ring)];
  }
  static const std::string& TextAt(const Turn& turn, int ring) {
    return ValuesOn(turn, ring)[turn.step["ringStops"][ring].Int()].Text();
  }
};

static const NewMechanism<Rings> rings("rings", {"rings", "ringStops"});

}  // namespace Practice

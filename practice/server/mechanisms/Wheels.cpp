#include <fmt/format.h>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Wheels with prizes all around. One outcome with a wheel stands for as many as that has wedges: "wheel 0", "wheel 1".
class Wheels : public Mechanism {
 public:
  void Complete(Json& table) const override {
    Json::List outcomes;
    for (const Json& outcome : std::as_const(table)["outcomes"].Items()) {
      const int wedges = static_cast<int>(outcome["wedges"].Items().size());
      if (wedges == 0) outcomes.push_back(outcome);
      for (int stop = 0; stop < wedges; ++stop) outcomes.push_back(StoppingAt(stop, outcome));
    }
    table["outcomes"] = std::move(outcomes);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    if (!turn.step["wedge"]) return;
    const std::string& jackpot = turn.step["prize"].Text();
    const Json& prize = jackpot.empty() ? turn.step["prize"] : std::as_const(turn.jackpotHits)[jackpot]["amount"];
    numbers.Lay({{"wedge", turn.step["wedge"]}, {"prize", prize.Long()}});
  }

 private:
  static Json StoppingAt(int stop, const Json& outcome) {
    const Json::List& wedges = outcome["wedges"].Items();
    const Json &prize = wedges[stop][0], &weight = wedges[stop][1];
    Json spin = {{"wedge", stop}, {"prize", prize}};
    const std::vector<int> pointers = outcome["pointers"].ListOf<int>();
    for (const int pointer : pointers.empty() ? std::vector{0} : pointers) {
      const int count = static_cast<int>(wedges.size());
      const Json& won = wedges[(stop + pointer + count) % count][0];
      if (won.Text().empty()) {
        spin["pays"] = spin["pays"].Double() + won.Double();
      } else {
        spin["jackpot"].Add(won);
      }
    }
    Json usual = {
        {"WheelBonusParameters", {{"WedgeStops", stop}, {"WedgeBaseValue", prize.Text().empty() ? prize : Json(0)}}}};
    if (!prize.Text().empty()) usual["WheelBonusParameters"]["WedgeType"] = "Jackpot";
    spin["SpinResult"] = outcome["tells"] ? outcome["tells"] : usual;
    Json own = outcome;
    own.Lay({{"name", fmt::format("{} {}", outcome["name"].Text(), stop)}, {"weight", weight}, {"wedges", Json()}});
    own["then"].Add(spin);
    return own;
  }
};

static const NewMechanism<Wheels> wheels("wheels", {"wedges", "pointers", "tells", "wedge", "prize"});

}  // namespace Practice

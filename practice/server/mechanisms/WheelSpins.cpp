#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A wheel that is spun several times for one question. Some of its wedges add spins, some lead elsewhere.
class WheelSpins : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json& plan = turn.step["wheelSpins"];
    if (!plan) return;
    std::vector<std::string> due = plan["among"].ListOf<std::string>();  // comes in any case, one may not say when
    Json::List spins;
    for (int left = plan["turns"].Int(); left > 0; --left) {
      const bool isDue = !due.empty() && turn.random.Range(0, left) < static_cast<int>(due.size());
      const int stop = ChooseStop(turn, isDue ? due.back() : "");
      if (isDue) due.pop_back();
      const Json& wedge = Wedges(turn)[static_cast<size_t>(stop)];
      if (wedge["Type"].Text() == "ExtraSpins") left += 2;
      spins.push_back(
          {{"round", spins.size()}, {"stop", stop}, {"type", wedge["Type"]}, {"worth", wedge["Value"].Long()}});
    }
    turn.Set("wheelSpun", spins);
  }

  void Pay(Turn& turn) const override {
    for (const Json& spin : turn.step["wheelSpun"].Items()) {
      if (spin["type"].Text() != "Prog") turn.win += spin["worth"].Long() * turn.bet.perLine;
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    numbers["wheelSpins"] = turn.step["wheelSpun"].Items();
  }

 private:
  static const Json::List& Wedges(const Turn& turn) { return turn.machine.Info()[turn.part]["Wheels"].Items(); }

  // A wedge with that name or, without any, one of those that need nothing else: coins, and seldom more spins.
  static int ChooseStop(Turn& turn, const std::string& name) {
    std::vector<int> weights;
    for (const Json& wedge : Wedges(turn)) {
      const std::string& type = wedge["Type"].Text();
      const bool fits = name.empty() ? type == "Credits" || type == "ExtraSpins" : name == wedge["Name"].Text();
      weights.push_back(!fits ? 0 : type == "ExtraSpins" ? 1 : 4);
    }
    return static_cast<int>(turn.random.Weighted(weights));
  }
};

static const NewMechanism<WheelSpins> wheelSpins("wheel spins", {"wheelSpins", "wheelSpun"});

}  // namespace Practice

#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Symbols that are double for a spin, wherever they stand on the strips. Their wins pay twice: M1 is called D1 then.
class Doubles : public Mechanism {
 public:
  // Where something wins, one of them does.
  double MissedBy(const Machine&, const Json& wish, const Json& step, const std::vector<int>&, const Machine::Window&,
                  const std::vector<Win>& wins) const override {
    if (!step["doubles"] || wish["pays"][0].Double() == 0) return 0;
    return std::ranges::any_of(wins, [&](const Win& win) { return IsDouble(step, win.name); }) ? 0 : 5;
  }

  std::int64_t TimesOf(const Turn& turn, const Win& win) const override {
    return win.type == Win::Line && IsDouble(turn.step, win.name) ? 2 : 1;
  }

  void Pay(Turn& turn) const override {
    if (!turn.step["doubles"]) return;
    for (const auto& [reel, strip] : turn.machine.ReelsIn(turn.machine.SceneOf(turn.part))["Strips"].Members()) {
      Json& told = turn.Reply()["SpinResult"]["EnhancedSymbols"][reel] = Json::Object();
      for (const Json& symbol : turn.step["doubles"].Items()) {
        std::vector<int> positions;
        for (size_t i = 0; i < strip.Items().size(); ++i) {
          if (strip[static_cast<int>(i)] == symbol) positions.push_back(static_cast<int>(i));
        }
        told[symbol.Text()] = positions;
      }
    }
  }

 private:
  static bool IsDouble(const Json& step, const std::string& symbol) {
    return std::ranges::count(step["doubles"].ListOf<std::string>(), symbol) > 0;
  }
};

static const NewMechanism<Doubles> doubles("doubles", {"doubles"});

}  // namespace Practice

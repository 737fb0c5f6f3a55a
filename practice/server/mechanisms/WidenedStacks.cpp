#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// A stack that becomes wider when the reels have stopped, once or twice, and then pays so many times. It is at least
// three reels wide, wilds among them, and wins as it is in the end.
class WidenedStacks : public Mechanism {
 public:
  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override {
    for (const Json& each : step["widens"].Items()) Widen(machine, each, window);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List told;
    for (const Json& each : turn.step["widens"].Items()) {
      told.push_back(Json{{"Type", "Expansion"}, {"Direction", each[0]}, {"NumberOfColumns", each[1]}});
    }
    if (turn.step["widens"]) told.push_back(Json{{"Type", "Multiplier"}, {"Value", turn.step["times"].Long()}});
    numbers["widened"] = told;
  }

 private:
  static bool IsWild(const Machine& machine, const std::vector<std::string>& reel) {
    return std::ranges::any_of(reel, [&](const std::string& symbol) { return machine.TimesOf(symbol) > 0; });
  }

  static void Widen(const Machine& machine, const Json& how, Machine::Window& window) {
    const int reels = static_cast<int>(window.size());
    std::string symbol;  // of the stack that begins there
    const auto belongs = [&](const std::vector<std::string>& reel) {
      if (IsWild(machine, reel)) return true;
      if (std::ranges::count(reel, reel[0]) < std::ssize(reel)) return false;
      if (symbol.empty()) symbol = reel[0];
      return symbol == reel[0];
    };
    int first = 0, end = 0;
    for (; first < reels; ++first) {
      symbol.clear();
      for (end = first; end < reels && belongs(window[static_cast<size_t>(end)]);) ++end;
      if (end - first >= 3 && !symbol.empty()) break;
    }
    const std::string& side = how[0].Text();
    const int from = first - (side == "Right" ? 0 : how[1].Int()), to = end - 1 + (side == "Left" ? 0 : how[1].Int());
    // A wild beside the stack may leave too little room. Then it wins too little, and the reels look for another place.
    if (end - first < 3 || symbol.empty() || from < 0 || to >= reels) return;
    for (int reel = from; reel <= to; ++reel) {
      auto& shown = window[static_cast<size_t>(reel)];
      if (!IsWild(machine, shown)) std::ranges::fill(shown, symbol);
    }
  }
};

static const NewMechanism<WidenedStacks> widenedStacks("widened stacks", {"widens"});

}  // namespace Practice

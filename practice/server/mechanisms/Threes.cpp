#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Chips that lie on the symbols, each on another reel. Enough of them lead to a table where as many lie face down for
// each jackpot: the player turns them over, and the first three that are equal win theirs.
class Threes : public Mechanism {
 public:
  // The table may leave to chance which jackpot it is.
  void Begin(Turn& turn) const override {
    const Json threes = turn.step["threes"];
    if (!threes.IsObject()) return;
    std::vector<int> weights;
    Json::List names;
    for (const auto& [name, weight] : threes.Members()) {
      names.emplace_back(name);
      weights.push_back(weight.Int());
    }
    turn.Set("jackpot", names[turn.random.Weighted(weights)]);
    turn.Set("threes", names);
  }

  void Settled(Turn& turn) const override {
    Json::List flags(turn.step["stops"].Items().size(), Json(0));
    std::fill_n(flags.begin(), std::min(flags.size(), static_cast<size_t>(turn.step["chips"].Int())), Json(1));
    turn.random.Shuffle(flags);
    turn.Kept()["chips"] = flags;
    if (turn.step["threes"]) turn.Set("revealed", Reveal(turn, turn.step["jackpot"].Text()));
  }

  // Those that lead there are a win, too.
  void Pay(Turn& turn) const override {
    const auto leadsThere = [](const Json& next) { return bool(next["threes"]); };
    if (turn.step["chips"] && std::ranges::any_of(turn.step["then"].Items(), leadsThere)) {
      Turn::AddWin(turn.Reply()["SpinResult"]["Winnings"], {Win::Overlay, 0, "OverlayWin"}, 1);
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    numbers["chips"] = turn.Kept()["chips"].Items();
    numbers["revealed"] = turn.step["revealed"].Items();
  }

 private:
  // The numbers of the jackpots, in the order in which they are turned over. Whatever is left over comes behind them.
  static Json::List Reveal(Turn& turn, const std::string& hit) {
    Json::List before, after;
    int level = 0, won = -1;
    for (const std::string& name : turn.step["threes"].ListOf<std::string>()) {
      const int seen = name == hit ? 2 : turn.random.Range(0, 3);
      if (name == hit) won = level;
      before.insert(before.end(), seen, Json(level));
      if (name != hit) after.insert(after.end(), 3 - seen, Json(level));
      ++level;
    }
    turn.random.Shuffle(before);
    turn.random.Shuffle(after);
    before.push_back(won);
    before.insert(before.end(), after.begin(), after.end());
    return before;
  }
};

static const NewMechanism<Threes> threes("threes", {"chips", "threes", "revealed"});

}  // namespace Practice

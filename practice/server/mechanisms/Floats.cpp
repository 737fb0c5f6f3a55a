#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Floats that the player picks once, for all free games of a feature. Coins bite at each of them, and at his own also
// what helps him in the next free game: wilds, whole reels of one symbol, 3x or 5x, and more games.
class Floats : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    Json& run = turn.KeptIn(turn.part);
    const Json caught = std::exchange(run["caught"], {});
    for (const auto& [word, value] : caught.Members()) turn.Set(word, value);
    const Json& all = turn.machine["features"][turn.part]["floats"];
    if (!turn.step["bites"]) return;
    const int picks = std::as_const(run)["floats"].Int();
    Json::List floats;
    for (int i = 0; i < all["of"].Int(); ++i) {
      const std::int64_t coins = std::llround(DrawOne(turn, all["worth"]) * static_cast<double>(turn.bet.total));
      floats.push_back({{"Credits", coins}});
      if (i >= picks && turn.random.Range(0, 2) == 0) Bite(turn, all, floats.back(), Missed(turn));
    }
    // Not two at one float that would go by the same name.
    std::vector<int> his(static_cast<size_t>(picks));
    for (int i = 0; i < picks; ++i) his[i] = i;
    turn.random.Shuffle(his);
    size_t next = 0;
    for (const std::string& what : turn.step["bites"].ListOf<std::string>()) {
      if (next < his.size()) Bite(turn, all, floats[his[next++]], what, &run["caught"]);
    }
    turn.Set("floating", floats);
  }

  void Pay(Turn& turn) const override {
    const int picks = std::as_const(turn.KeptIn(turn.part))["floats"].Int();
    for (int i = 0; i < picks && turn.step["floating"]; ++i) turn.win += turn.step["floating"][i]["Credits"].Long();
    if (turn.step["floats"]) turn.KeptIn(turn.step["feature"].Text())["floats"] = turn.step["floats"];
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    numbers["floats"] = std::as_const(turn.KeptIn(part))["floats"].Int();
    numbers["floating"] = turn.step["floating"].Items();
  }

 private:
  static double DrawOne(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    return worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
  }

  static const char* Missed(Turn& turn) {
    static constexpr std::array kinds = {"3x", "5x", "SingleWild", "WildStack", "KingStacks", "FreeSpins"};
    return kinds[static_cast<size_t>(turn.random.Range(0, static_cast<int>(kinds.size())))];
  }

  // What it is, as the game hears of it, and what it changes in the next free game.
  static void Bite(Turn& turn, const Json& all, Json& where, const std::string& what, Json* caught = nullptr) {
    const std::string scene = turn.machine.SceneOf(turn.part);
    const auto put = [&](int reel, int row) {
      if (caught) (*caught)["puts"].Add(Json::List{reel, row, turn.machine["wild"]});
    };
    if (what == "FreeSpins") {
      const int games = turn.random.Range(1, 4);
      where["FreeSpins"] = games;
      if (caught) turn.Bring(Json::List(static_cast<size_t>(games), all["more"]));
      return;
    }
    if (what == "KingStacks") {
      const Json& symbol = all["stacks"][turn.random.Range(0, static_cast<int>(all["stacks"].Items().size()))];
      where["KingStacksSymbol"] = symbol;
      if (caught) (*caught)["stacks"] = Json::List{symbol, symbol, symbol};
    } else {
      where["ReelModifier"] = what;
      const int reel = turn.random.Range(1, 4), rows = turn.machine.RowsOf(reel, scene);
      if (what == "SingleWild") {
        const int row = turn.random.Range(0, rows);
        where.Lay({{"ReelIndex", reel}, {"RowIndex", row}});
        put(reel, row);
      } else if (what == "WildStack") {
        where["ReelIndex"] = reel;
        for (int row = 0; row < rows; ++row) put(reel, row);
      } else if (caught) {
        (*caught)["times"] = what == "5x" ? 5 : 3;
      }
    }
    // It may be worth more than the table wanted of that game.
    if (caught) (*caught)["stops"] = {{"pays", std::vector<int>{0, all["most"].Int()}}};
  }
};

static const NewMechanism<Floats> floats("floats", {"floats", "bites", "floating"});

}  // namespace Practice

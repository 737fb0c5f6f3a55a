#include <algorithm>
#include <numeric>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Wilds that stand on each other, three high, and fly to another reel with each spin. They may spread over all of it.
// A step may say what the next spin brings.
class FlyingWilds : public Mechanism {
 public:
  std::string Due(const Machine&, const Json&, const Json& keptForBet) const override {
    return keptForBet["next"].Text();
  }

  // Symbols that promise something for the next spin never land by chance.
  double MissedBy(const Machine& machine, const Json& wish, const Json&, const std::vector<int>&,
                  const Machine::Window&, const std::vector<Win>& wins) const override {
    return 1000.0 * std::ranges::any_of(wins, [&](const Win& win) {
             return win.type == Win::Scatter && !wish[win.name] &&
                    std::ranges::any_of(machine["outcomes"].Items(), [&](const Json& outcome) {
                      return outcome["next"] && outcome["stops"][win.name];
                    });
           });
  }

  void Begin(Turn& turn) const override {
    if (turn.part == Turn::base && turn.step["stops"]) turn.KeptForBet()["next"] = turn.step["next"];
  }

  // By reel, row and name: [2, 0, "WW_3"] flies, [2, 3, "EW_3"] has spread.
  void Draw(const Machine& machine, Json& step, Engine::Random& random) const override {
    const std::string part = step["part"].Text(), scene = machine.SceneOf(part);
    const Json usual = machine["features"][part]["flies"];
    if (!usual || !step["stops"]) return;
    Json::List flies = std::as_const(step)["flies"].Items();
    if (flies.empty()) {
      std::vector<int> weights;
      for (const auto& [wild, weight] : usual.Members()) weights.push_back(weight.Int());
      flies.emplace_back(
          std::next(usual.Members().begin(), static_cast<std::ptrdiff_t>(random.Weighted(weights)))->first);
    }
    std::vector<int> reels(machine.ReelsIn(scene)["Strips"].Members().size());
    std::iota(reels.begin(), reels.end(), 0);
    random.Shuffle(reels);
    Json::List flown;
    for (size_t i = 0; i < flies.size(); ++i) {
      const bool hasPlace = flies[i].IsList();
      const std::string wild = (hasPlace ? flies[i][0] : flies[i]).Text();
      const int reel = hasPlace ? flies[i][1].Int() : reels.at(i), rows = machine.RowsOf(reel, scene, step);
      const int top = hasPlace ? flies[i][2].Int() : random.Range(0, rows - height + 1);
      const bool spreads = static_cast<int>(i) < std::as_const(step)["spreads"].Int();
      for (int row = 0; row < rows; ++row) {
        const bool isThere = row >= top && row < top + height;
        if (isThere || spreads) flown.push_back(Json::List{reel, row, isThere ? wild : "E" + wild.substr(1)});
      }
    }
    step["flown"] = flown;
  }

  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override {
    for (const Json& each : step["flown"].Items()) {
      std::string& symbol = window.at(each[0].Int()).at(each[1].Int());
      symbol = NameOver(machine, symbol, each[2].Text());
    }
  }

  // The window says only that there is a wild.
  void Pay(Turn& turn) const override {
    for (const Json& each : turn.step["flown"].Items()) {
      Json& symbol = turn.Reply()["SpinResult"]["SymbolWindow"][std::to_string(each[0].Int())][each[1].Int()];
      if (symbol == each[2]) symbol = "WW";
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& flown = turn.step["flown"];
    Json reels = Json::Object();
    if (flown && turn.step["stops"].IsList()) {
      const std::string scene = turn.machine.SceneOf(turn.part);
      const Machine::Window strips = turn.machine.StripsAt(scene, turn.step["stops"].ListOf<int>(), turn.step);
      for (const Json& each : flown.Items()) {
        const int reel = each[0].Int(), row = each[1].Int();
        Json::List& rows = reels[std::to_string(reel)].Items();
        rows.resize(strips.at(reel).size(), Json(Json::List()));
        rows.at(row).Add(NameOver(turn.machine, strips.at(reel).at(row), each[2].Text()));
      }
    }
    numbers["flown"] = reels;
  }

 private:
  static constexpr int height = 3;

  // One that stands on a scatter is both, and pays only once.
  static std::string NameOver(const Machine& machine, const std::string& beneath, const std::string& wild) {
    return machine["scatterPays"][beneath] ? "WW_" + beneath : wild;
  }
};

static const NewMechanism<FlyingWilds> flyingWilds("flying wilds", {"flies", "flown", "spreads", "next"});

}  // namespace Practice

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Marks on the reels, which win something together when they lie side by side. While the bet is too small for jackpots
// they are dim. Where on its reel each lies, the game decides.
class Marks : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json& strips = turn.machine.ReelsIn(turn.machine.SceneOf(turn.part));
    const int cells = strips["SingleCells"] ? strips["Rows"].Int() : 1;  // that are a reel each
    const int reels = static_cast<int>(turn.step["stops"].Items().size()) / cells, marks = turn.step["marks"].Int();
    const Json mark = turn.bet.stop < turn.machine.LowestSharedJackpotBet() ? 3 : 1;
    Json::List flags(reels, Json(0));
    for (const int reel : turn.step["marks"].ListOf<int>()) flags.at(reel) = mark;
    const int first = turn.random.Range(0, marks > 0 ? reels - marks + 1 : 1);
    for (int i = 0; i < marks; ++i) flags.at(first + i) = mark;
    turn.Kept()["marks"] = flags;
    const std::vector<std::string> levels = Levels(turn);
    const std::string& hit = turn.step["jackpot"].Text();
    const bool isAboutHit = std::ranges::count(levels, hit) > 0;
    if (!levels.empty()) {
      turn.Kept()["marksLevel"] =
          isAboutHit ? hit : levels.at(static_cast<size_t>(turn.random.Range(0, static_cast<int>(levels.size()))));
    }
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List flags = turn.Kept()["marks"].Items();
    numbers["marks"] = flags;
    for (Json& flag : flags) flag = flag.Int() == 1;
    numbers["marked"] = flags;
    numbers["marksLevel"] = turn.Kept()["marksLevel"];
    for (const std::string& level : Levels(turn)) {
      numbers["marksLevels"].Add(Json{{"Triggered", bool(turn.jackpotHits[level])}});
    }
  }

 private:
  // The jackpots that the machine shares.
  static std::vector<std::string> Levels(const Turn& turn) {
    std::vector<std::string> levels;
    for (const auto& [name, title] : turn.machine["module"]["Levels"].Members()) levels.push_back(name);
    return levels;
  }
};

static const NewMechanism<Marks> marks("marks", {"marks"});

}  // namespace Practice

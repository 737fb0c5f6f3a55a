#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Marks that spread from cell to cell, where each cell is a reel. Those that are marked turn again, and only they. Then
// others are marked, some of the same and some of their neighbours, until none is. These steps are no games by
// themselves. The game finds again how the cells stood before the last of them.
class SpreadingMarks : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    if (!IsPlayedIn(turn.machine, turn.part)) return;
    Json& kept = turn.KeptIn(turn.part);
    const int id = turn.SavedByGame()["ID"].Int();
    const Json::List& again = turn.step["again"].Items();
    if (again.empty()) {
      kept["turned"] = turn.SavedByGame() = {};
      return;
    }
    const Json::List& stops = turn.Kept()["stops"].Items();
    Json cells = Json::Object();
    for (size_t cell = 0; cell < stops.size(); ++cell) {
      const bool hasTurned = std::ranges::count(kept["turned"].Items(), Json(cell)) > 0;
      cells[std::to_string(cell)] = {{"RespinReel", hasTurned}, {"ReelStop", stops[cell]}};
    }
    turn.SavedByGame() = {{"ID", id}, {"GameData", {{"ReelData", cells}, {"NextReelsToSpin", again}}}};
    for (const Json& cell : again) kept["turned"].Add(cell);
    kept["respins"] += 1;
  }

  void Settled(Turn& turn) const override {
    if (!IsPlayedIn(turn.machine, turn.part)) return;
    Json::List counts = turn.step["infects"].Items();
    Json& marked = turn.KeptIn(turn.part)["marked"] = Json::List();
    if (counts.empty()) return;
    std::vector<int> cells = Reachable(turn);
    turn.random.Shuffle(cells);
    cells.resize(std::min(cells.size(), static_cast<size_t>(counts.front().Int())));
    std::ranges::sort(cells);
    marked = cells;
    counts.erase(counts.begin());
    const Json respin = {
        {"again", cells}, {"stops", turn.machine["features"][turn.part]["infects"]}, {"infects", counts}};
    turn.Bring(Json::List(1, respin));
  }

  void Pay(Turn& turn) const override {
    if (!IsPlayedIn(turn.machine, turn.part)) return;
    const Json marked = turn.KeptIn(turn.part)["marked"];
    Json& told = turn.Reply()["SpinResult"];
    told["OverlayLocations"] = marked;
    if (!marked.Items().empty()) told["ReelsToSpin"] = marked;
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    if (!IsPlayedIn(turn.machine, part)) return;
    const auto isRespin = [&](const Json& step) { return step["part"].Text() == part && step["again"]; };
    const std::int64_t played = numbers["played"].Long() - turn.KeptIn(part)["respins"].Long();
    const std::int64_t left = numbers["left"].Long() - std::ranges::count_if(turn.Steps(), isRespin);
    numbers.Lay({{"played", played}, {"left", left}, {"awarded", played + left}});
  }

 private:
  static bool IsPlayedIn(const Machine& machine, const std::string& part) {
    return bool(machine["features"][part]["infects"]);
  }

  // All cells, or those that have just turned again and their neighbours.
  static std::vector<int> Reachable(const Turn& turn) {
    const int rows = turn.machine.ReelsIn(turn.machine.SceneOf(turn.part))["Rows"].Int();
    const int all = static_cast<int>(turn.step["stops"].Items().size());
    const std::vector<int> again = turn.step["again"].ListOf<int>();
    std::vector<int> cells;
    for (int cell = 0; cell < all; ++cell) {
      const bool isNear = std::ranges::any_of(again, [&](int each) {
        return std::abs(each / rows - cell / rows) + std::abs(each % rows - cell % rows) <= 1;
      });
      if (again.empty() || isNear) cells.push_back(cell);
    }
    return cells;
  }
};

static const NewMechanism<SpreadingMarks> spreadingMarks("spreading marks", {"infects"});

}  // namespace Practice

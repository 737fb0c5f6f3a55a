#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Rooms behind each other, each with a wall of blocks. The door says how many of them the player breaks. A key in one
// of them opens the next room, and every further key multiplies what lies there. He gets the same whichever he picks.
class Rooms : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json::List keys = turn.step["rooms"].Items();
    if (keys.empty()) return;
    const Json& all = turn.machine["features"][turn.part]["rooms"];
    Json::List rooms;
    std::int64_t won = 0, times = 1;
    for (const Json& found : keys) {
      rooms.push_back(DrawRoom(turn, all, found.Int(), times, won));
      times = std::max(1, found.Int());
    }
    turn.Set("rooms", rooms);
    turn.Set("wonInRooms", won);
  }

  void Pay(Turn& turn) const override { turn.win += turn.step["wonInRooms"].Long(); }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    numbers["rooms"] = turn.step["rooms"].Items();
  }

 private:
  static std::int64_t DrawCoins(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    const double bets = worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
    return std::llround(bets * static_cast<double>(turn.bet.total));
  }

  static Json DrawRoom(Turn& turn, const Json& all, int keys, std::int64_t times, std::int64_t& won) {
    Json::List doors = all["doors"].Items();
    turn.random.Shuffle(doors);
    const int picks = doors.front().Int(), count = all["blocks"].Int();
    // Where the way ends, he has always missed a key.
    const int missed = keys == 0 ? 1 : turn.random.Range(0, 3);
    std::vector<int> his(static_cast<size_t>(picks)), others(static_cast<size_t>(count - picks));
    std::fill_n(his.begin(), std::min(keys, picks), 1);
    std::fill_n(others.begin(), std::min(missed, count - picks), 1);
    turn.random.Shuffle(his);
    turn.random.Shuffle(others);
    Json::List blocks;
    for (int i = 0; i < count; ++i) {
      const bool isHis = i < picks;
      const int isKey = isHis ? his[static_cast<size_t>(i)] : others[static_cast<size_t>(i - picks)];
      const std::int64_t coins = DrawCoins(turn, all["worth"]);
      Json block = {{"PickType", isKey ? "NextRound" : "Credits"}, {"PickValue", coins}, {"PickSum", coins * times}};
      if (isHis) block["TotalAward"] = won += coins * times;
      blocks.push_back(block);
    }
    return {{"doors", doors}, {"times", times}, {"picks", picks}, {"blocks", blocks}};
  }
};

static const NewMechanism<Rooms> rooms("rooms", {"rooms", "wonInRooms"});

}  // namespace Practice

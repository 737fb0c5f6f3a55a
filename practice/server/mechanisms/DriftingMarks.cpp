#include <algorithm>
#include <set>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Marks that stay on the reels, and drift to the next one on the left with each spin. New ones come onto the last reel,
// and seldom in between; and as three side by side win at once, more of them only come together. All that is decided a
// spin before, so that those side by side bring what they win, whatever chance says.
class DriftingMarks : public Mechanism {
 public:
  std::string Due(const Machine& machine, const Json&, const Json& keptForBet) const override {
    return machine["drifts"]["win"][std::to_string(LongestRow(keptForBet["drifting"]))].Text();
  }

  void Begin(Turn& turn) const override {
    const Json& drifts = turn.machine["drifts"];
    if (!drifts || turn.part != Turn::base) return;
    Json& kept = turn.KeptForBet()["drifting"];
    const std::string& due = drifts["win"][std::to_string(LongestRow(kept))].Text();
    // Somebody may have asked for a win before its time, which lies anywhere, or for something else in its place.
    const bool areOver = !due.empty() || turn.step["marks"];
    if (!areOver || turn.step["name"].Text() == due) turn.Set("marks", kept.Items());
    kept = NextOf(turn, areOver ? Json::List() : kept.Items());
  }

 private:
  static int LongestRow(const Json& reels) {
    int longest = 0, row = 0, last = -1;
    for (const int reel : reels.ListOf<int>()) {
      row = reel == last + 1 ? row + 1 : 1;
      longest = std::max(longest, row);
      last = reel;
    }
    return longest;
  }

  static Json NextOf(const Turn& turn, const Json::List& marks) {
    const Json& drifts = turn.machine["drifts"];
    const int reels =
        static_cast<int>(turn.machine.ReelsIn(turn.machine.SceneOf(turn.part))["Strips"].Members().size());
    std::set<int> next;
    for (const Json& reel : marks) next.insert(reel.Int() - 1);
    next.erase(-1);
    if (turn.random.Value() < drifts["comes"].Double()) next.insert(reels - 1);
    if (turn.random.Value() < drifts["between"].Double()) next.insert(turn.random.Range(0, reels));
    for (const auto& [count, chance] : drifts["together"].Members()) {
      if (turn.random.Value() >= chance.Double()) continue;
      const int marks = std::stoi(count), first = turn.random.Range(0, reels - marks + 1);
      for (int i = 0; i < marks; ++i) next.insert(first + i);
    }
    return std::vector<int>(next.begin(), next.end());
  }
};

static const NewMechanism<DriftingMarks> driftingMarks("driftingMarks", {});

}  // namespace Practice

#include "practice/ServerTest.h"
#include "practice/server/Seat.h"

namespace Practice {

class DriftingMarksTest : public ServerTest {
 protected:
  static int LongestRow(const Json& marked) {
    int row = 0, longest = 0;
    for (const Json& isMarked : marked.Items()) longest = std::max(longest, row = isMarked.Bool() ? row + 1 : 0);
    return longest;
  }
};

// With every spin one reel further, and those side by side win, whatever was drawn.
TEST_F(DriftingMarksTest, StayUntilThreeAreSideBySide) {
  const Machine& machine = server.machines.at("GmbRll_2_5R_1024W");
  Json kept, last;
  Seat seat(machine, kept, 0);
  int wins = 0;
  for (int i = 0; i < 300; ++i) {
    SCOPED_TRACE(i);
    const Json& due = seat.Due(1);
    seat.Begin(due ? due : machine.Outcome("loss"), 1);
    seat.Spin(server.random);
    const Json& result = seat.LastSpin()["SpinResult"];
    const bool hasWon = bool(result["Winnings"]["ProgressiveWins"]);
    EXPECT_EQ(hasWon, LongestRow(result["Overlays"]) >= 3);
    for (int reel = 1; i > 0 && reel < 5 && LongestRow(last) < 3; ++reel) {
      EXPECT_TRUE(!last[reel].Bool() || result["Overlays"][reel - 1].Bool()) << reel;
    }
    wins += hasWon;
    last = result["Overlays"];
  }
  EXPECT_GT(wins, 3);
}

}  // namespace Practice

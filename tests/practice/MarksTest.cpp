#include "practice/ServerTest.h"
#include "practice/server/Seat.h"

namespace Practice {

class MarksTest : public ServerTest {
 protected:
  static int LongestRow(const Json& marked) {
    int row = 0, longest = 0;
    for (const Json& isMarked : marked.Items()) longest = std::max(longest, row = isMarked.Bool() ? row + 1 : 0);
    return longest;
  }
};

// Lanterns and permits. Fewer of them, or four with a gap, are only there to be seen.
TEST_F(MarksTest, WinWhenThreeAreSideBySide) {
  for (const auto& [id, marks] : {std::pair("GmbRll_2_5R_1024W", "Overlays"), {"MarrelOzzo", "ProgressiveOverlays"}}) {
    const Machine& machine = server.machines.at(id);
    for (const Json& outcome : machine["outcomes"].Items()) {
      SCOPED_TRACE(id + (": " + outcome["name"].Text()));
      Json kept;
      Seat seat(machine, kept, 0);
      seat.Begin(outcome, 1);
      seat.Spin(server.random);
      const Json& result = seat.LastSpin()["SpinResult"];
      ASSERT_EQ(result[marks].Items().size(), 5u);
      EXPECT_EQ(bool(result["Winnings"]["ProgressiveWins"]), LongestRow(result[marks]) >= 3);
    }
  }
}

}  // namespace Practice

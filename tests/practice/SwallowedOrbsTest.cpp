#include <numeric>

#include "ServerTest.h"
#include "practice/server/Seat.h"

namespace Practice {

class SwallowedOrbsTest : public ServerTest {
 protected:
  const Machine& machine = server.machines.at("SgrBx_15");
  Json kept;
  Seat seat{machine, kept, 0};
};

// What lies in the window pays nothing by itself, so all that is won is the heaviest box, twice.
TEST_F(SwallowedOrbsTest, OnTheReelsTheHeaviestBoxPaysTwice) {
  for (const auto& [outcome, count] : {std::pair("she eats a box", 1), {"she eats the heaviest box", 4}}) {
    SCOPED_TRACE(outcome);
    seat.Begin(machine.Outcome(outcome), 1);
    seat.Spin(server.random);
    const Json& result = seat.LastSpin()["SpinResult"];
    const std::vector<int> stops = result["ReelStops"].ListOf<int>();
    std::int64_t heaviest = 0;
    int boxes = 0;
    std::vector<int> place;
    for (int cell = 0; cell < 15; ++cell) {
      for (const Json& box : result["HoldAndRespin"]["NonLockingOrbs"][std::to_string(cell)].Items()) {
        if (box["StripPositionIndex"].Int() != stops.at(cell)) continue;
        ++boxes;
        if (box["CreditValue"].Long() <= heaviest) continue;
        heaviest = box["CreditValue"].Long();
        place = {cell / 3, cell % 3};
      }
    }
    EXPECT_EQ(boxes, count);
    EXPECT_EQ(result["SwallowedBox"][0]["Loc"].ListOf<int>(), place);
    EXPECT_EQ(result["SwallowedBox"][0]["Value"].Long(), 2 * heaviest);
    EXPECT_EQ(result["Winnings"]["Total"].Long(), 2 * heaviest);
  }
}

// In the bonus all boxes are as they have landed until the last turn, when one of them has doubled.
TEST_F(SwallowedOrbsTest, InTheBonusOneBoxDoublesWithTheLastTurn) {
  seat.Begin(machine.Outcome("six boxes"), 1);
  std::vector<std::int64_t> before, after;
  std::int64_t paid = 0;
  do {
    seat.Spin(server.random);
    before = std::exchange(after, {});
    const Json& result = seat.LastSpin()["SpinResult"];
    for (const Json& cell : result["HoldAndRespin"]["WindowPositions"].Items()) {
      const bool holdsCoins = cell["Locked"].Bool() && cell["ProgIndex"].Int() < 0;
      after.push_back(holdsCoins ? cell["CreditValue"].Long() : 0);
    }
    paid = result["Winnings"]["Total"].Long();
  } while (seat.IsInFeature());
  const auto heaviest = std::ranges::max_element(before);
  ASSERT_NE(heaviest, before.end());
  *heaviest *= 2;
  EXPECT_EQ(after, before);
  EXPECT_GE(paid, std::accumulate(after.begin(), after.end(), std::int64_t()));
}

}  // namespace Practice

#include "ServerTest.h"
#include "practice/server/Seat.h"

namespace Practice {

class EatenSymbolsTest : public ServerTest {};

// Each stood in the way of a win: as the reels have stopped nothing wins, and with the wilds exactly what is paid.
TEST_F(EatenSymbolsTest, StoodInTheWayOfAWin) {
  const Machine& machine = server.machines.at("SgrBx_15");
  Json kept;
  Seat seat(machine, kept, 0);
  for (const auto& [outcome, count] :
       {std::pair("a sweet in the way", 1), {"a sweet in the way of much", 1}, {"two sweets in the way", 2}}) {
    SCOPED_TRACE(outcome);
    seat.Begin(machine.Outcome(outcome), 1);
    seat.Spin(server.random);
    const Json& result = seat.LastSpin()["SpinResult"];
    Machine::Window window = machine.StripsAt("Base", result["ReelStops"].ListOf<int>(), {});
    EXPECT_TRUE(machine.WinsIn(window, machine.BetAt(1)).empty());
    const Json::List& eaten = result["EatenSweets"].Items();
    ASSERT_EQ(static_cast<int>(eaten.size()), count);
    for (const Json& each : eaten) {
      const std::vector<int> place = each["Loc"].ListOf<int>();
      EXPECT_EQ(result["SymbolWindow"][std::to_string(place[0])][place[1]].Text(), window[place[0]][place[1]]);
      window[place[0]][place[1]] = "WD";
    }
    std::int64_t pays = 0;
    for (const Win& win : machine.WinsIn(window, machine.BetAt(1))) pays += win.amount * win.times;
    EXPECT_GT(pays, 0);
    EXPECT_EQ(result["Winnings"]["Total"].Long(), pays);
  }
}

}  // namespace Practice

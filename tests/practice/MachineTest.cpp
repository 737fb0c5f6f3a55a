#include <gtest/gtest.h>

#include <filesystem>

#include "practice/server/Machine.h"

using Practice::Machine;
using Practice::Win;

// Reads every machine's table, so that whoever adds one hears of its mistakes here.
TEST(MachineTest, DealsWhatItsTableSays) {
  for (const auto& file : std::filesystem::directory_iterator("practice/server/data/machines")) {
    SCOPED_TRACE(file.path());
    const Machine machine(file.path(), {});
    const Practice::Bet bet = machine.BetAt(0);
    std::int64_t spins = 0;
    std::int64_t paid = 0;
    for (const auto& outcome : machine.Outcomes()) {
      std::int64_t amount = 0;
      for (const Win& win : machine.WinsIn(machine.WindowAt(outcome["stops"].GetIntArrayData()), bet)) {
        EXPECT_TRUE(win.type != Win::Trigger || outcome["feature"] || outcome["jackpot"]);
        amount += win.amount;
      }
      const std::string name = outcome["name"].GetStringData();
      EXPECT_EQ(amount == 0 && !outcome["feature"] && !outcome["jackpot"], name == "loss") << name;
      spins += outcome["weight"].GetIntData();
      paid += amount * outcome["weight"].GetIntData();
    }
    // Players neither run out of coins at once, nor grow rich by watching.
    EXPECT_GT(paid, spins * bet.total * 8 / 10);
    EXPECT_LT(paid, spins * bet.total);
  }
}

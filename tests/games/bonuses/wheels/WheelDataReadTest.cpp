/*
 * Checks two readers of wheel data: one that turns the texts on the wedges into numbers, and one
 * that finds a saved spin inside a nested reply.
 */
#include "FromJson.h"
#include "WorldTest.h"
#include "games/bonuses/wheels/WheelBonusParametersForwarder.h"

namespace Games::Shared {

class WheelDataReadTest : public WorldTest {
 protected:
};

TEST_F(WheelDataReadTest, SaysWhatTheWedgesAreWorth) {
  auto& wedges = stage.Add<WheelSegmentValuesData>();
  wedges.SaveSegmentValuesData(FromJson(R"({"WheelSegmentValues":{"Big":["25","9000000000"]}})"));
  // 9000000000 does not fit into 32 bits.
  EXPECT_EQ(wedges.UpdateSegmentValues(), (std::vector<std::int64_t>{25, 9'000'000'000}));
}

TEST_F(WheelDataReadTest, FindsAnInterruptedSpinWhereverItStands) {
  auto& saved = stage.Add<WheelBonusPowerhitDataForwarder>();
  saved.ForwardData(FromJson(R"({"Bet":5,"Bonus":{"Name":"Wheel","PowerHitData":{"ID":1}}})"));
  EXPECT_EQ(saved.PowerHitState, PowerHitStateId::WheelSpin);
  // A reply without the data clears the state left by the last one.
  saved.ForwardData(FromJson(R"({"Bet":5})"));
  EXPECT_EQ(saved.PowerHitState, PowerHitStateId::NoPowerhit);
}

}  // namespace Games::Shared

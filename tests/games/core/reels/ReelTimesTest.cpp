#include "SpinningReels.h"
#include "games/core/GameTest.h"
#include "games/core/reels/ReelTimingTest.h"

namespace Games::Shared {

class ReelTimesTest : public SpinningReels {
 protected:
  ReelTimesTest() { INetworkManager::Use<TestNetwork>(); }
};

TEST_F(ReelTimesTest, MeasuresSpinsThatNobodyHasDisturbed) {
  auto& times = parts.Add<ReelTimingTest>();
  times.reelContainer = &reels;
  Begin();
  Spin({0, 0, 0, 0});
  Spin({2, 2, 2, 2});
  StartSpin();
  reels.SetReelStops({0, 0, 0, 0});
  reels.Slam();
  WaitForAll();
  const std::string history = times.GetHistory(5);
  EXPECT_TRUE(history.starts_with("History (Recent 2 Spins):\n59fps - 59fps (59fps)  ||   0.")) << history;
  EXPECT_EQ(std::ranges::count(history, '\n'), 2);
  EXPECT_EQ(times.GetHistory(0), "History (Recent 0 Spins):");
  EXPECT_TRUE(times.GetRangeDisplay().starts_with("00fps - 00fps (00fps)  ||   0.0")) << times.GetRangeDisplay();
  const auto least = times.GetMinimums();
  ASSERT_EQ(least.size(), 4);
  for (const auto& reel : least) {
    EXPECT_NEAR(reel.stopTime, 0.5f, 0.06f) << reel.reelIndex;
  }
  times.ClearHistory();
  EXPECT_TRUE(times.GetAverages().starts_with("00fps")) << times.GetAverages();
}

}  // namespace Games::Shared

#include "WorldTest.h"
#include "base/NetworkUtils.h"
#include "games/bonuses/wheels/WheelBonusParametersForwarder.h"

namespace Games::Shared {

class WheelSegmentValuesTest : public WorldTest {};

TEST_F(WheelSegmentValuesTest, SaysWhatTheWedgesAreWorth) {
  auto& wedges = stage.Add<WheelSegmentValuesData>();
  wedges.SaveSegmentValuesData(
      Integration::NetworkUtils::TransformResponseData(R"({"WheelSegmentValues":{"Big":["25","9000000000"]}})"));
  EXPECT_EQ(wedges.UpdateSegmentValues(), (std::vector<std::int64_t>{25, 9'000'000'000}));
}

}  // namespace Games::Shared

/*
 * Feeds rows of badges to one controller and asks it reel by reel which of them belong to the win.
 */
#include "FromJson.h"
#include "WorldTest.h"
#include "games/bonuses/overlays/progressive/FishingProgressiveOverlayController.h"

namespace Games::Shared {

class FishingProgressiveOverlayControllerTest : public WorldTest {};

TEST_F(FishingProgressiveOverlayControllerTest, WinsWithTheLongestRowOfBadges) {
  auto& badges = stage.Add<FishingProgressiveOverlayController>();
  const struct {
    const char *reels, *winning;
  } cases[] = {{"[true, true, true, false, false]", "012"},
               {"[false, false, true, true, true]", "234"},
               {"[true, true, false, true, true]", ""},
               {"[true, true, true, true, true]", "01234"}};
  // The controller is kept between cases, so each reply must replace the last. Four badges split
  // into two pairs win nothing, while a row of five counts in full.
  for (const auto& each : cases) {
    badges.ForwardData(FromJson(R"({"reels":)" + std::string(each.reels) + "}")["reels"]);
    std::string winning;
    for (int reel = 0; reel < 5; ++reel) winning += badges.IsReelPartOfWin(reel) ? std::to_string(reel) : "";
    EXPECT_EQ(winning, each.winning);
  }
}

}  // namespace Games::Shared

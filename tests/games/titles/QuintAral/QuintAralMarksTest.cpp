/*
 * Checks for two server replies whether jackpot overlays are laid on the reels, by noting each
 * reel index passed to ApplyOverlay.
 */
#include "FromJson.h"
#include "WorldTest.h"
#include "games/titles/QuintAral/QTAJackpots.h"

namespace Games::QuintAral {

class QuintAralMarksTest : public WorldTest {};

TEST_F(QuintAralMarksTest, AreSeenOnlyWhereTheyHaveWon) {
  struct Marks : QTALegacyGrommundJackpotOverlayController {
    void ApplyOverlay(OverlayPlacement, int reelIndex, bool) override { placed += std::to_string(reelIndex); }
    std::string placed;
  };
  auto& data = stage.Add<LegacyGrommundJackpotDataForwarder>();
  auto& marks = stage.AddChild("Marks", false).Add<Marks>();
  marks.dataForwarder = &data;
  marks.numberOfReels = 3;
  // With a gap at reel 1 nothing is laid; with reels 0 and 1 present all three get a call, in
  // order. The text isn't cleared between the cases, so the empty one comes first.
  for (const auto& [presence, placed] : {std::pair("[1,0,1]", ""), {"[1,1,0]", "012"}}) {
    data.ForwardData(FromJson(R"({"Modules":{"GMJ":{"Level":"Level3","Presence":)" + std::string(presence) + "}}}"));
    marks.Play(true);
    EXPECT_EQ(marks.placed, placed) << presence;
  }
}

}  // namespace Games::QuintAral

/*
 * Checks which reels are anticipated while the reels before them land. Anticipated sends the
 * overlays and a symbol window to a new pattern, then lands the reels one by one from the left.
 * After each landing it writes down the next reel if the pattern is at most one hit from a win and
 * that reel can still contribute.
 */
#include "WorldTest.h"
#include "games/bonuses/overlays/OverlayPattern.h"

namespace Games::Shared {

namespace {

struct OverlaySource : Component, virtual IDataReceived<Counted<IOverlayDataParameters>> {};

}  // namespace

// Each case names how many overlays lie on each reel, and tells the reels that are anticipated while they land.
class OverlayPatternTest : public WorldTest {
 protected:
  template <class Pattern>
  std::string Anticipated(const std::string& overlays, int inARow = -1, std::vector<int> without = {}) {
    SceneObject& object = stage.AddChild("Pattern", false);
    auto& pattern = object.Add<Pattern>();
    pattern.minHitsForWin = 3;
    pattern.minAdjacentReelsForWin = inARow;
    pattern.inelligibleReels = std::move(without);
    pattern.winningSymbols = {"Orb"};
    pattern.overlayDataForwarder = &source;
    object.SetActive(true);
    const auto data = MakeCounted<IOverlayDataParameters>();
    const int reels = static_cast<int>(overlays.size());
    for (int reel = 0; reel < reels; ++reel) {
      if (!std::is_same_v<Pattern, IndividualReelsOverlayPattern>) {  // for that one all count
        // A symbol that is not among the winning ones lies on every reel, and must not change the
        // count.
        data->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, 0, "Chip"));
      }
      for (int row = 0; row < overlays[reel] - '0'; ++row) {
        data->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, row, "Orb"));
      }
    }
    source.DataReceived(data);
    pattern.UpdateSymbolWindow(SymbolNames(5, {"a", "b", "c"}));
    const auto landed = MakeCounted<std::vector<bool>>(reels);
    std::string anticipated;
    for (int reel = 0; reel < reels; ++reel) {
      (*landed)[reel] = true;
      // The same list is passed each time with one more reel marked. After the last landing the
      // question is about a reel past the end, which must be refused: "11000" gives 2, 3 and 4,
      // but never 5.
      pattern.UpdateStoppedReels(landed, reel);
      const bool isNear = pattern[reel].HitsAwayFromWin() <= 1;
      if (isNear && pattern[reel].CanContribute(reel + 1)) anticipated += std::to_string(reel + 1);
    }
    return anticipated;
  }

  OverlaySource& source = stage.Add<OverlaySource>();
};

TEST_F(OverlayPatternTest, AnticipatesTheReelsThatMayBringTheLastOverlay) {
  EXPECT_EQ(Anticipated<OverlayPattern>("11000"), "234");
  EXPECT_EQ(Anticipated<OverlayPattern>("20010"), "4") << "a reel counts once";
  EXPECT_EQ(Anticipated<OverlayPattern>("00011"), "");
  EXPECT_EQ(Anticipated<OverlayPattern>("11000", -1, {1}), "") << "that reel never counts";
  EXPECT_EQ(Anticipated<OverlayPattern>("11000", 3), "2") << "they have to be beside each other";
  EXPECT_EQ(Anticipated<OverlayPattern>("01100", 3), "3");
  EXPECT_EQ(Anticipated<OverlayPattern>("10100", 3), "");
}

TEST_F(OverlayPatternTest, CountsCellsThatAreReels) {
  const auto anticipated = [&](std::vector<int> without) {
    return Anticipated<IndividualReelsOverlayPattern>("110000000000000", -1, std::move(without));
  };
  EXPECT_EQ(anticipated({}), "234567891011121314");
  // Fifteen cells in columns of three: without columns 1 and 3, the cells 3 to 5 and 9 to 11 drop
  // out, and 2, 6 to 8 and 12 to 14 remain.
  EXPECT_EQ(anticipated({1, 3}), "2678121314") << "whole columns are left out";
}

}  // namespace Games::Shared

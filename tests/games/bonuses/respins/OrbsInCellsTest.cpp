#include "FromJson.h"
#include "WorldTest.h"
#include "games/bonuses/respins/BaseGameOrbs.h"
#include "games/bonuses/respins/GrandaVeloRespinsPattern.h"

namespace Games::Shared {

class OrbsInCellsTest : public WorldTest {};

// Two columns of two cells, each of which is a reel of its own. Two orbs are down, and the last cell may bring the
// third.
TEST_F(OrbsInCellsTest, AreWorthTheWait) {
  auto& orbs = stage.Add<IndividualReelsGVRDataForwarder>();
  orbs.reelHeights = {2, 2};
  auto& values = stage.Add<HoldAndRespinIndividualReelsSymbolValuesForwarder>();
  values.overlayDataForwarder = &orbs;
  auto& pattern = stage.Add<IndividualReelsGVRPattern>();
  pattern.minHitsForWin = 3;
  pattern.holdAndRespinSymbolValuesForwarder = &values;
  Frames(1);
  orbs.ForwardData(FromJson(R"({"WindowPositions": [{"Locked": true, "Location": [0, 1], "CreditValue": 500},
                                                    {"Locked": true, "Location": [1, 0], "CreditValue": 200}]})"));
  EXPECT_EQ(orbs.GetOverlayInfoForSymbol(1, 0)->CreditValue, 500);
  EXPECT_EQ(orbs.GetOverlayInfoForSymbol(2, 0)->CreditValue, 200);
  pattern.UpdateSymbolWindow({{"A", "B"}, {"C", "D"}});
  const auto landed = MakeCounted<std::vector<bool>>(4);
  std::string anticipated;
  for (int cell = 0; cell < 4; ++cell) {
    (*landed)[cell] = true;
    pattern.UpdateStoppedReels(landed, cell);
    const bool isNear = pattern[cell].HitsAwayFromWin() <= 1;
    if (isNear && pattern[cell].CanContribute(cell + 1)) anticipated += std::to_string(cell + 1);
  }
  EXPECT_EQ(anticipated, "3");
}

}  // namespace Games::Shared

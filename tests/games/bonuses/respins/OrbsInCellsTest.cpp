/*
 * Checks two things about reels that show a single cell each: which cell is worth waiting for when
 * one hit is missing, and which strip each cell gets when the cells are set up. Both tests put the
 * components together by hand and send the server's data to a forwarder first, since the pattern
 * and the container take from there what is held and which strip belongs where.
 */
#include "FromJson.h"
#include "games/bonuses/respins/BaseGameOrbs.h"
#include "games/bonuses/respins/GrandaVeloRespinsPattern.h"
#include "games/bonuses/respins/HoldAndRespinReels.h"
#include "games/core/reels/ReelArea.h"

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
  // Cells are numbered down the columns: with two rows each, the location [0, 1] is cell 0 * 2 + 1
  // = 1, and [1, 0] is cell 1 * 2 + 0 = 2.
  EXPECT_EQ(orbs.GetOverlayInfoForSymbol(1, 0)->CreditValue, 500);
  EXPECT_EQ(orbs.GetOverlayInfoForSymbol(2, 0)->CreditValue, 200);
  pattern.UpdateSymbolWindow({{"A", "B"}, {"C", "D"}});
  const auto landed = MakeCounted<std::vector<bool>>(4);
  std::string anticipated;
  // The cells stop from 0 to 3. After cell 1 there is one orb, two short of three. After cell 2
  // there are two, one short, and cell 3 can still bring the last, so "3" is noted.
  for (int cell = 0; cell < 4; ++cell) {
    (*landed)[cell] = true;
    pattern.UpdateStoppedReels(landed, cell);
    const bool isNear = pattern[cell].HitsAwayFromWin() <= 1;
    // After the last cell this asks for cell 4, which does not exist. The answer has to be no, or
    // a 4 would follow.
    if (isNear && pattern[cell].CanContribute(cell + 1)) anticipated += std::to_string(cell + 1);
  }
  EXPECT_EQ(anticipated, "3");
}

class CellsTest : public ReelArea {};

// Otherwise a game that was left in the bonus would never open again.
TEST_F(CellsTest, AreThereAgainAlsoWhereSomeShareAStrip) {
  auto& data = stage.Add<HoldAndRespinDataForwarder>();
  auto& cells = stage.AddChild("Cells", false).Add<HoldAndRespinReelContainer>();
  cells.symbolPool = &pool;
  cells.holdAndRespinDataForwarder = &data;
  for (int i = 0; i < 3; ++i) cells.reels.push_back(&AddReel<HoldAndRespinReel>(i));
  data.ForwardData(FromJson(R"({"WindowPositions": [{"ReelIndex": 0, "Locked": false, "ReelStripIndex": 1},
                                                    {"ReelIndex": 1, "Locked": false, "ReelStripIndex": 0},
                                                    {"ReelIndex": 2, "Locked": false, "ReelStripIndex": 1}]})"));
  // Two strips for three cells. The strip index picks the strip, not the number of the cell: 1, 0,
  // 1 gives B, A, B.
  cells.Initialize(1, {{"A"}, {"B"}}, {}, {});
  std::string shown;
  for (const auto& cell : cells.reels) {
    const Ref<Symbol> symbol = cell->GetSymbol(0);
    // An empty cell gives a dash, so that each cell keeps its place in the string.
    shown += symbol ? symbol->symbolName : "-";
  }
  EXPECT_EQ(shown, "BAB");
}

}  // namespace Games::Shared

/*
 * Lets overlays fall on a reel and checks which places they take. Every height of the reel has its
 * own set of places, and the controller picks the set by visibleReelHeight at the moment of the
 * fall. The tests change that height between falls and read the taken places of all three heights
 * together.
 */
#include "WorldTest.h"
#include "games/bonuses/cascades/CascadingWinsOverlayController.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::Shared {

// A reel with two rows, and later with three. Each height has places of its own for what lies on the symbols.
class CascadingOverlaysTest : public WorldTest {
 protected:
  // The whole area is inactive until the controller, the container and the pool know each other,
  // and is then switched on for a frame. Index 0 of the holders belongs to height 1, so there are
  // 1 + 2 + 3 = 6 places.
  CascadingOverlaysTest() {
    SceneObject& pattern = area.AddChild("Orb", false);
    pool.overlayToClone = &pattern.Add<Overlay>();
    overlays.overlayPool = &pool;
    overlays.reelContainer = &container;
    container.reels = {&reel};
    container.symbolPool = &area.Add<SymbolPool>();
    container.symbolPool->symbolList = &area.Add<SymbolList>();
    auto& heights = overlays.reelOverlayHolders.emplace_back().overlayHolders;
    for (int height = 1; height <= 3; ++height) {
      auto& rows = heights.emplace_back().overlaySymbols;
      for (int row = 0; row < height; ++row) rows.emplace_back(&area.AddChild("Place").Add<OverlaySymbol>());
    }
    area.SetActive(true);
    Frames(1);
  }
  // Everything falls on reel 0, the one reel there is; rows count from the top, starting with 0.
  void Fall(const std::vector<int>& rows, bool isBack = false) {
    const auto brought = MakeCounted<IOverlayDataParameters>();
    for (const int row : rows) brought->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(0, row, "Orb"));
    overlays.PlaceCascadingOverlays(brought, isBack);
  }
  // "2.0" is the upper one of two places.
  std::string Taken() const {
    std::string taken;
    for (int height = 1; height <= 3; ++height) {
      for (int row = 0; row < height; ++row) {
        if (!overlays.GetCascadingOverlaySymbol(0, row, height)->HasOverlay()) continue;
        taken += std::to_string(height) + "." + std::to_string(row) + " ";
      }
    }
    return taken;
  }

  // The area comes first, since the members below are built on it.
  SceneObject& area = stage.AddChild("Game", false);
  Reel& reel = area.AddChild("Reel").Add<Reel>();
  ReelContainer& container = area.Add<ReelContainer>();
  OverlayPool& pool = area.AddChild("Pool").Add<OverlayPool>();
  CascadingWinsOverlayController& overlays = area.Add<CascadingWinsOverlayController>();
};

TEST_F(CascadingOverlaysTest, LieInThePlacesOfTheHeightThatTheReelHas) {
  reel.visibleReelHeight = 2;
  Fall({1});
  Fall({0}, true);
  EXPECT_EQ(Taken(), "2.0 2.1 ");
  // Row 1 is taken already and row 2 does not exist at height 2. Neither changes the places, and
  // each leaves its own line in the log.
  Fall({1, 2});
  EXPECT_EQ(Taken(), "2.0 2.1 ");
  EXPECT_EQ(TakeLog(),
            "WARNING - Attempting to place overlay twice - reel: 0 - row: 1 - overlayName: Orb\n"
            "There is no place for the overlay Orb, reel: 0, row: 2\n");

  // The next spin has another height before the last one's have gone.
  reel.visibleReelHeight = 3;
  Fall({2});
  // The new overlay takes the set for height 3, while those at height 2 stay where they are.
  EXPECT_EQ(Taken(), "2.0 2.1 3.2 ");
  // Clears the places of every height, not just those of the present one.
  overlays.RemoveOverlaysFromReels(true);
  EXPECT_EQ(Taken(), "");
  Fall({2});
  EXPECT_EQ(Taken(), "3.2 ") << "it is free again";
}

}  // namespace Games::Shared

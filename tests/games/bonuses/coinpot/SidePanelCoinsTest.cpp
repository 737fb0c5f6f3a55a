#include "WorldTest.h"
#include "engine/animation/Clip.h"
#include "games/bonuses/coinpot/sidepanel/SidePanelCoins.h"

namespace Games::Shared {

// The heap of a pot beside the game, with places for eight coins.
class SidePanelCoinsTest : public WorldTest {
 protected:
  SidePanelCoinsTest() {
    SceneObject& coin = stage.AddChild("Coin", false);
    auto& look = coin.Add<Match3Coin>();
    fades.length = 0.5f;
    fades.name = "Fades";
    look.fadeAnimation = &fades;
    heap.coinTemplate = &coin;
    heap.coinListParent = &heap.Owner();
    for (int i = 0; i < 8; ++i) heap.coinPositions.push_back(&stage.AddChild("Place"));
  }

  Clip fades;
  Match3CoinPotList& heap = stage.AddChild("Heap").Add<Match3CoinPotList>();
};

TEST_F(SidePanelCoinsTest, IsFilledButNeverEmptiedByMore) {
  struct Case {
    int more, most, holds;
  };
  for (const Case& each : {Case{4, 6, 4}, {0, 6, 4}, {-3, 6, 4}, {5, 6, 6}, {1, 6, 6}, {1, 3, 6}}) {
    heap.AddRestingCoins(each.more, each.most);
    EXPECT_EQ(heap.CoinCount(), each.holds) << each.more << " more, " << each.most << " at most";
  }
}

// One after another within four seconds; the last one takes its time.
TEST_F(SidePanelCoinsTest, FadesFromTheTop) {
  heap.AddRestingCoins(5, 8);
  bool isOver = false;
  heap.FadeOutCoins({&heap, [&] { isOver = true; }});
  EXPECT_FALSE(isOver);
  Frames(35, 0.1f);
  EXPECT_FALSE(isOver);
  Frames(4, 0.1f);
  EXPECT_TRUE(isOver);
  EXPECT_TRUE(heap.SlamFadeOut()) << "whoever has asked takes them away";
  heap.RemoveAll();
  isOver = false;
  heap.FadeOutCoins({&heap, [&] { isOver = true; }});
  EXPECT_TRUE(isOver) << "nothing is there";
}

}  // namespace Games::Shared

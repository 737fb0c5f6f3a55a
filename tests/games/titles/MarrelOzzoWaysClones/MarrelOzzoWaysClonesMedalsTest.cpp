#include "app/AppTest.h"
#include "games/bonuses/overlays/progressive/FishingProgressiveOverlayController.h"
#include "games/bonuses/respins/BaseGameOrbs.h"

namespace Games::Shared {

// Medals that the angler gives himself, as players see them.
class MarrelOzzoWaysClonesMedalsTest : public AppTest {
 protected:
  void Open() {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame("MarrelOzzoWaysClones");
  }
  FishingProgressiveOverlayController& Medals() {
    return *player->FindAll<FishingProgressiveOverlayController>().at(0);
  }
  std::vector<int> Seen() {
    std::vector<int> places;
    const auto& all = Medals().overlaySymbolObjects;
    for (int place = 0; place < static_cast<int>(all.size()); ++place) {
      if (all[place]->Displaying()) places.push_back(place);
    }
    return places;
  }
};

TEST_F(MarrelOzzoWaysClonesMedalsTest, LieOnTheBestSymbolsUntilTheNextSpin) {
  Open();
  Spin("four medals");
  const std::vector<int> won = Medals().WinningOverlayPositions();
  EXPECT_EQ(won.size(), 4u);
  EXPECT_EQ(Seen(), won);
  // What lies beneath them makes room.
  auto* const reels = player->Find("Window/Reels")->Get<ReelContainer>();
  for (const int place : won) {
    const auto fish = HoldAndRespinOverlaySymbol::At(Ref<IReelContainer>(reels), {place / 3, place % 3});
    ASSERT_TRUE(fish);
    EXPECT_TRUE(!fish->OverlayEnabled() || fish->HasShrunk());
  }
  ExpectTheBalanceOfTheServer();
  player->Watch(4);
  Look("medals");

  Kill();
  Open();
  EXPECT_EQ(Seen(), won);
  Spin("loss");
  EXPECT_TRUE(Seen().empty());
}

}  // namespace Games::Shared

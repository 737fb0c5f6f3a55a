#include "games/bonuses/respins/BaseGameOrbs.h"
#include "games/bonuses/suns/SunFeatureData.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

class YvnDorra_5RInCasinoTest : public TitleInCasino {
 protected:
  IReelContainer& Reels() { return *player->Find("BaseGame/Machine/Window/Reels")->Get<IReelContainer>(); }
  // How many nuggets lie on the reels, and how many of them on coal that has become something and has room for it.
  std::pair<int, int> Nuggets() {
    const auto& arrows =
        *player->Find("BaseGame/Forwarding/Suns")->Get<QTAArrowFeatureForwarder>()->GetCurrentData().Locations;
    std::pair<int, int> found;
    for (int reel = 0; reel < 5; ++reel) {
      for (int row = 0; row < 3; ++row) {
        const auto orb = HoldAndRespinOverlaySymbol::At(&Reels(), {reel, row});
        if (!orb || !orb->OverlayEnabled()) continue;
        ++found.first;
        const bool isSmall =
            orb->Owner().GetBelow<HoldAndRespinOrbSymbol>()->Owner().Child("Body")->localScale.x < 0.5f;
        found.second += std::ranges::count(arrows, SymbolLocation{reel, row}) > 0 && isSmall;
      }
    }
    return found;
  }
  bool HasLanded() { return Is(Reels().State(), ReelState::Stopped); }
};

TEST_F(YvnDorra_5RInCasinoTest, NuggetsMakeRoomForWhatTheGemsDecide) {
  Open("YvnDorra_5R");
  int coveredCoal = 0;
  for (int spins = 0; spins < 10 && coveredCoal == 0; ++spins) {
    server.DealNext({"a gem that pays twice"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(1);
    ASSERT_TRUE(player->WaitUntil([&] { return HasLanded(); }, 20));
    player->Watch(1.2f);
    coveredCoal = Nuggets().second;
    Look("gems decide");
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(Nuggets().second, coveredCoal) << "and for the wins";
  }
  EXPECT_GT(coveredCoal, 0);
  server.DealNext({"loss with five nuggets"});
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(1);
  AwaitTheEndOfTheSpin();
  Look("five nuggets");
  EXPECT_EQ(Nuggets(), (std::pair{5, 0}));
  ExpectTheBalanceOfTheServer();
}

// One spin has won both.
TEST_F(YvnDorra_5RInCasinoTest, AfterTheNuggetsTheLiftGoesDown) {
  Deal("YvnDorra_5R", "nuggets, and then the lift");
  const auto isIn = [&](const char* scene) { return player->Find(std::string(scene) + "/Machine") != nullptr; };
  ASSERT_TRUE(player->WaitUntil([&] { return isIn("GrandaVeloRespinsBonus"); }, 60));
  Look("nuggets stay");
  ASSERT_TRUE(player->WaitUntil([&] { return isIn("FreeGames"); }, 120));
  player->Watch(3);
  Look("the lift goes down");
  ASSERT_TRUE(player->WaitUntil([&] { return isIn("BaseGame"); }, 200));
  ComeHome();
  Look("back in the mine");
  ExpectTheBalanceOfTheServer();
}

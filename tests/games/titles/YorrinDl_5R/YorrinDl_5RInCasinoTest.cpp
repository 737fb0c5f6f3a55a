#include "games/core/reels/IReelContainer.h"
#include "games/titles/TitleInCasino.h"
#include "games/titles/YorrinDl_5R/FloatingWildsController.h"

using namespace Games::Shared;
using Games::YorrinDl_5R::FloatingWildsController;

class YorrinDl_5RInCasinoTest : public TitleInCasino {
 protected:
  const auto& Blossoms() {
    return player->FindAll<FloatingWildsController>().at(0)->floatingWildsDataForwarder->FloatingWildsData();
  }
  IReelContainer& Reels() { return *player->Find("Machine/Window/Reels")->Get<IReelContainer>(); }
  int WildsInPlace(const std::vector<ArrivingWild>& blossoms) {
    const SymbolNames window = Reels().SymbolWindow();
    return static_cast<int>(std::ranges::count_if(blossoms, [&](const ArrivingWild& each) {
      return window.at(each.Location.reel).at(each.Location.row).ends_with("W" + std::to_string(each.Multiplier));
    }));
  }
};

TEST_F(YorrinDl_5RInCasinoTest, BlossomsAreInPlaceForWhoCannotWait) {
  Deal("YorrinDl_5R", "three blossoms");
  ASSERT_TRUE(player->WaitUntil([&] { return Blossoms().size() == 3 && Is(Reels().State(), ReelState::Stopped); }, 20));
  const auto blossoms = Blossoms();
  EXPECT_EQ(WildsInPlace(blossoms), 0);
  player->Watch(0.7f);
  Look("a blossom falls");
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(0.1f);
  EXPECT_EQ(WildsInPlace(blossoms), 3);
  Look("three blossoms at once");
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();

  // The next day they are still there.
  Kill();
  Open("YorrinDl_5R");
  EXPECT_EQ(WildsInPlace(blossoms), 3);
  ExpectTheBalanceOfTheServer();

  // One after another, for who has time.
  server.DealNext({"two blossoms"});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto standStillWith = [&](int wilds) {
    return Blossoms().size() == 2 && Is(Reels().State(), ReelState::Stopped) && WildsInPlace(Blossoms()) == wilds;
  };
  for (const int wilds : {0, 1, 2}) ASSERT_TRUE(player->WaitUntil([&] { return standStillWith(wilds); }, 20)) << wilds;
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}

TEST_F(YorrinDl_5RInCasinoTest, PepperBringsMoreGames) {
  Deal("YorrinDl_5R", "free games with pepper");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("FreeGames/Machine") != nullptr; }, 60));
  ASSERT_TRUE(player->WaitUntil([&] { return Blossoms().size() == 3 && WildsInPlace(Blossoms()) == 3; }, 200));
  Look("the last free game");
  ComeHome();
  Look("home from the storm");
  ExpectTheBalanceOfTheServer();
}

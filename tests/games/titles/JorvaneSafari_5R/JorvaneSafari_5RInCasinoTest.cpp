#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/titles/JorvaneSafari_5R/SafariChips.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

class JorvaneSafari_5RInCasinoTest : public TitleInCasino {
 protected:
  bool Await(const std::string& path, float seconds = 20) {
    return player->WaitUntil([&] { return player->Find(path) != nullptr; }, seconds);
  }
  // Spins once more.
  void Next(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }
  // How much of the paw prints on the reels is seen: 1 is all of it.
  std::vector<float> Prints() {
    std::vector<float> seen;
    for (const auto& column : player->Find("Machine/Window/Reels")->Get<IReelContainer>()->DisplayingSymbols()) {
      for (const auto& symbol : column) {
        const auto part = symbol ? symbol->GetSubSymbol<OverlaySymbol>() : nullptr;
        const auto chip = part ? part->OverlayObject() : nullptr;
        if (chip) seen.push_back(chip->Owner().Child("Look")->Get<SpriteRenderer>()->color.a);
      }
    }
    return seen;
  }
};

TEST_F(JorvaneSafari_5RInCasinoTest, AWholeHerdWinsItsJackpot) {
  Deal("JorvaneSafari_5R", "the herd of crocodiles and a reel of clouds");
  ASSERT_TRUE(Await("Storm/Sky")) << "clouds gather while the last reel runs on";
  player->Watch(0.5f);
  Look("a storm gathers");
  ASSERT_TRUE(Await("Heroes/M5"));
  EXPECT_TRUE(player->Find("Badges/Badge0")) << "a line with a cloud pays five times";
  player->Watch(1.2f);
  Look("the herd comes");
  ASSERT_TRUE(Await("Roof/Won4"));
  EXPECT_FALSE(player->Find("Storm/Sky"));
  EXPECT_FALSE(player->Find("Roof/Won0"));
  AwaitTheEndOfTheSpin();
  Look("the jackpot on the roof");
  ExpectTheBalanceOfTheServer();

  // Whoever can't wait has won it, too, and nothing is left of the storm.
  for (int wait = 0; wait < 8; ++wait) {
    SCOPED_TRACE(wait);
    Next(wait % 2 == 0 ? "the herd of hippos" : "hippos on four reels");
    player->Watch(0.1f + 0.5f * static_cast<float>(wait));
    player->Tap("Spin");
    AwaitTheEndOfTheSpin();
    EXPECT_FALSE(player->Find("Storm/Sky"));
    EXPECT_EQ(player->Find("Roof/Won3") != nullptr, wait % 2 == 0);
  }
  ExpectTheBalanceOfTheServer();
}

TEST_F(JorvaneSafari_5RInCasinoTest, PrintsMakeRoomForWhatTheRangerHasLost) {
  Deal("JorvaneSafari_5R", "hats on five reels");
  ASSERT_TRUE(Await("Found/F1"));
  player->Watch(0.6f);
  Look("hats on five reels");
  EXPECT_EQ(Prints(), (std::vector<float>{0, 0}));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Found/F1"); }, 10));
  player->Watch(0.5f);
  EXPECT_EQ(Prints(), (std::vector<float>{1, 1}));
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
}

TEST_F(JorvaneSafari_5RInCasinoTest, StacksLookDifferentOnThreeFourAndFiveReels) {
  Open("JorvaneSafari_5R");
  const struct {
    const char* outcome;
    const char* light;
  } cases[] = {{"crocodiles and two reels of clouds", "KS_3Stack_Left"},
               {"lions on four reels", "KS_4Stack_Left"},
               {"the herd of giraffes", "KS_5Stack"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.outcome);
    Next(each.outcome);
    ASSERT_TRUE(Await("StackShow"));
    player->Watch(0.9f);
    Look(each.outcome);
    EXPECT_TRUE(player->Find("StackShow")->Get<ClipPlayer>()->IsPlaying(each.light));
    AwaitTheEndOfTheSpin();
  }
}

#include "PictureSheet.h"
#include "app/AppTest.h"
#include "games/core/reels/ReelContainer.h"

// Whole reels of one symbol, as players see them. Pictures are in build/road.
class KingStacksInGameTest : public AppTest {
 protected:
  void Open() {
    Start();
    EnterTheLobby();
    OpenTheGame("KlVnr_5R");
  }
  // The symbols of a reel, from the top.
  std::string Seen(int reel) {
    std::string symbols;
    const auto window = player->Find("Reels")->Get<Games::Shared::ReelContainer>()->DisplayingSymbols();
    for (const auto& symbol : window.at(reel)) {
      symbols += symbol->symbolName;
    }
    return symbols;
  }
};

TEST_F(KingStacksInGameTest, FillTheReelsForOneSpin) {
  Screen::Set({640, 360});
  Open();
  PictureSheet sheet(8);
  for (const char* outcome : {"king stacks", "loss with two king stacks"}) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(1.2f);
    for (int picture = 0; picture < 16; ++picture) {
      player->Watch(0.3f);
      sheet.Add();
    }
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(Seen(0) + Seen(1), outcome == std::string("king stacks") ? "M4M4M4M4M4M4M4M4" : "M2M2M2M2M2M2M2M2");
  }
  sheet.Save("build/road/king-stacks.png");

  // The game opens as it was left.
  Kill();
  Open();
  EXPECT_EQ(Seen(0) + Seen(1), "M2M2M2M2M2M2M2M2");
  Spin("loss");
  EXPECT_NE(Seen(0), "M2M2M2M2");
  ExpectTheBalanceOfTheServer();
}

// First the stacks dance, then all wins are shown for a moment, and the casino praises the player.
TEST_F(KingStacksInGameTest, LeadToGreatWinsAsWell) {
  Open();
  player.emplace(*world, 0.05f);
  int great = 0;
  for (int spin = 0; spin < 20; ++spin) {
    SCOPED_TRACE(spin);
    server.DealNext({"king stacks"});
    ASSERT_TRUE(player->Tap("Spin"));
    great += player->WaitUntil([&] { return player->Find("CollectWin") || !State()->SpinActive(); }, 30) &&
             player->Find("CollectWin");
    ComeHome();
  }
  EXPECT_GT(great, 0);
  ExpectTheBalanceOfTheServer();
}

#include "app/AppTest.h"
#include "practice/app/PracticeApp.h"

// The practice server with the app in front of it.
class PlayTest : public AppTest {
 protected:
  ~PlayTest() override { Kill(); }  // the world goes before the app

  std::string HighestBet() {
    player->Watch(1);
    player->Tap("DecreaseBet");  // at the highest one, the next tap would spin
    player->Tap("MaxBet");
    return player->Find("Bet")->Child("Amount")->Get<Label>()->text;
  }
  // ./play --game IvrKss_5R --outcome line
  void StartWith(const std::string& outcome, const std::string& game = "IvrKss_5R") {
    world.emplace();
    practiceApp.emplace(App::CasinoApp::Options{.data = folder.path, .game = game});
    practiceApp->Server()->DealAlways(outcome);
    player.emplace(*world);
    practiceApp->Start();
    ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
    ASSERT_TRUE(player->WaitUntil([] { return !Integration::ICasinoManager::Instance()->PopupActive(); }));
    player->Watch(1.5f);
  }
  std::int64_t Coins() { return practiceApp->Server()->Coins(); }

  std::optional<Practice::PracticeApp> practiceApp;
};

// The server says so when it happens, and they are still open tomorrow.
TEST_F(PlayTest, LevelsOpenHigherBets) {
  Start();
  EnterTheLobby();
  OpenTheGame();
  EXPECT_EQ(HighestBet(), "1,000");
  server.Give("PlayerLevel", 5);
  ASSERT_TRUE(player->WaitUntil([] { return Player()->Level() == 10; }));
  CloseAllPopups();
  EXPECT_EQ(HighestBet(), "2,000");
  Quit();
  Start();
  EnterTheLobby();
  OpenTheGame();
  EXPECT_EQ(HighestBet(), "2,000");
}

TEST_F(PlayTest, ShowsAnOutcomeAtOnce) {
  StartWith("free games");
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return Coins() == 99'800; }));
  Quit();
  practiceApp.reset();
  StartWith("line");  // the free games are forgotten
  for (const std::int64_t coins : {100'200, 100'600}) {
    ASSERT_TRUE(player->Tap("Spin"));
    AwaitTheEndOfTheSpin();
    EXPECT_EQ(Coins(), coins);
  }
}

TEST_F(PlayTest, OpensAGameThatOthersWaitFor) {
  StartWith("loss", "CynDrsl_5R");
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  EXPECT_LT(Coins(), 100'000);
}

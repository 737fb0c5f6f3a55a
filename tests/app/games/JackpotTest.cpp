#include "app/AppTest.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/progressives/IProgressiveManager.h"

using namespace Integration::ProgressiveInterface;

// The jackpots of the first game, as a player sees them in the lobby and above the reels. Pictures are in build/road.
class JackpotTest : public AppTest {
 protected:
  JackpotTest() {
    Start();
    EnterTheLobby();
  }

  // At the bet of the game.
  static std::int64_t Held(const std::string& name) {
    const auto jackpots = IProgressiveManager::Instance();
    return jackpots->GetCurrentProgressiveValue(
        jackpots->GetProgressiveIdentifier("IvrKss_5R", name, ProgressiveTriggerType::GameTriggered, false));
  }
  // What the wheels above the reels show.
  std::int64_t Shown(const std::string& name) {
    SceneObject* const jackpot = player->Find("Machine")->Child(name);
    SceneObject* const meter = jackpot ? jackpot->Child("Meter") : nullptr;
    if (!meter) return 0;
    std::map<float, std::string> wheels;  // from the left
    for (const auto& child : meter->Children()) {
      if (!child->Active() || !child->Child("Faces")) continue;
      wheels[child->Rect()->AnchoredPosition().x] = child->GetBelow<Label>()->text;
    }
    std::string number;
    for (const auto& [place, numeral] : wheels) number += numeral;
    return number.empty() ? 0 : std::stoll(number);
  }
  // Until the jackpot starts again, which it does not before the win has been counted. Gives back what was won.
  std::int64_t SeeTheHit() {
    const std::int64_t won = Held("Major");
    EXPECT_GE(won, 123'456);
    EXPECT_TRUE(player->WaitUntil([&] { return Held("Major") < won; }));
    EXPECT_FALSE(Integration::CabinetInterface::ICabinetManager::Instance()->WinAnimationPlaying());
    EXPECT_LT(Held("Major"), 100'100);
    EXPECT_TRUE(player->WaitFor("Popup_JackpotWon(Clone)"));
    player->Watch(3);
    Look("jackpot won");
    EXPECT_TRUE(player->Tap("CollectWin"));
    player->Watch(1.1f);
    EXPECT_NEAR(static_cast<double>(Shown("Major")), static_cast<double>(Held("Major")), 1);
    return won;
  }
};

TEST_F(JackpotTest, RollsInTheLobbyAndInTheGame) {
  player->Watch(3);
  Look("jackpot lobby");
  OpenTheGame();
  Look("jackpot game");
  std::int64_t before = 0;
  for (int frame = 0; frame < 300; ++frame) {
    player->Frame();
    const std::int64_t shown = Shown("Major");
    ASSERT_GE(shown, before);
    ASSERT_LE(shown, Held("Major"));
    before = shown;
  }
  EXPECT_GT(before, 123'460) << "two coins a second";
  EXPECT_LT(Shown("Minor"), 12'020);

  server.PassTime(11 * 60);  // meanwhile somebody else wins the other one
  player->Watch(2);
  EXPECT_LT(Held("Minor"), 10'010);
  EXPECT_NEAR(static_cast<double>(Shown("Minor")), static_cast<double>(Held("Minor")), 1);
}

TEST_F(JackpotTest, StartsAgainWhenThePlayerHasSeenHisWin) {
  OpenTheGame();
  const std::int64_t coins = server.Coins();
  server.DealNext({"jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > coins; }));
  const std::int64_t won = SeeTheHit();
  EXPECT_EQ(server.Coins(), coins - 200 + won);
  ExpectTheBalanceOfTheServer();
  Spin("loss");
}

TEST_F(JackpotTest, IsPaidWhenTheLineBreaks) {
  OpenTheGame();
  const std::int64_t coins = server.Coins();
  server.DealNext({"jackpot"});
  server.SetSilent(true);
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > coins; }));
  server.DropConnections();
  server.SetSilent(false);
  ASSERT_TRUE(player->WaitUntil([&] { return Held("Major") == server.Coins() - coins + 200; }));
  player->Watch(0.5f);
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")), coins - 200) << "the reels still turn";
  SeeTheHit();
  ExpectTheBalanceOfTheServer();
}

TEST_F(JackpotTest, IsPaidWhenTheAppIsClosed) {
  OpenTheGame();
  const std::int64_t coins = server.Coins();
  server.DealNext({"jackpot"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > coins; }));
  Kill();
  Start();
  EnterTheLobby();
  EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  OpenTheGame();
  ExpectTheBalanceOfTheServer();
  EXPECT_LT(Held("Major"), 100'200);
  EXPECT_EQ(server.Acknowledged("ProgressiveJackpotHit IvrKss_5R"), 1) << "he is told when he comes back";
  Spin("loss");
}

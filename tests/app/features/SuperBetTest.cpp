/*
 * Plays through the app with a test server to check that a higher top bet, 2000 instead of 1000,
 * and its ribbon come and go together. The fixture brings the player into the lobby. One test lets
 * days pass until the popup is found, then follows the bet through restarts; the other hands the
 * server's message to an open game.
 */
#include "FromJson.h"
#include "app/AppTest.h"
#include "integration/cabinet/ICabinetManager.h"

// On some days one more bet is open to the player. To be looked at: build/road/super bet *.png.
class SuperBetTest : public AppTest {
 protected:
  SuperBetTest() {
    Start();
    EnterTheLobby();
    server.Give("PlayerLevel", 1);
    CloseAllPopups();
  }
  void ComeBack() {
    Kill();
    Start();
    EnterTheLobby();
  }
  std::int64_t HighestBet() {
    // Asking also changes the bet: MaxBet is tapped before the wager is read, so the next spin is
    // played at that height.
    player->Tap("MaxBet");
    player->Watch(0.3f);
    return Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentTotalWager();
  }
};

TEST_F(SuperBetTest, LastsUntilThePlayerComesBackOnAnotherDay) {
  OpenTheGame();
  EXPECT_EQ(HighestBet(), 1000);
  EXPECT_FALSE(player->Find("SuperBet/Ribbon"));
  GoHome();
  const auto isTold = [&] { return player->Find("Popup_SuperBet(Clone)") != nullptr; };
  for (int day = 0; day < 7 && !isTold(); ++day) {
    server.PassTime(24 * 60 * 60);
    ComeBack();
    for (int visit = 0; visit < 8 && !isTold(); ++visit) {
      ComeHomeAgain();
      while (!isTold() &&
             player->WaitUntil([&] { return Integration::ICasinoManager::Instance()->PopupActive(); }, 2)) {
        player->Watch(1);
        // The popup looked for must stay open, since the checks after the loops need it; only
        // others are put aside.
        if (!isTold()) Practice::PutsAside(*player);
      }
      player->Tap("NotNow");
    }
  }
  ASSERT_TRUE(isTold());
  player->Watch(1);
  Look("super bet news");
  CloseAllPopups();
  EXPECT_EQ(TakeLog(), "");
  OpenTheGame();
  Look("super bet begins");
  EXPECT_EQ(HighestBet(), 2000);
  EXPECT_TRUE(player->Find("SuperBet/Ribbon"));
  Look("super bet highest");
  ASSERT_TRUE(player->Tap("SuperBet/Ribbon"));
  player->Watch(1);
  Look("super bet explains itself");
  Spin("loss");
  ExpectTheBalanceOfTheServer();

  // The same day comes first, because the second round moves the clock on by a day.
  for (const bool isSameDay : {true, false}) {
    if (!isSameDay) server.PassTime(24 * 60 * 60);
    ComeBack();
    CloseAllPopups();
    OpenTheGame();
    EXPECT_EQ(HighestBet(), isSameDay ? 2000 : 1000);
    EXPECT_EQ(player->Find("SuperBet/Ribbon") != nullptr, isSameDay);
  }
}

// A server may also begin it while he plays.
TEST_F(SuperBetTest, ItsRibbonFollowsTheNewsOfIt) {
  OpenTheGame();
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(
      FromJson(R"({"command": "TriggerSuperBetActive", "type": "EVENT", "requestId": "1", "data": {}})"));
  ASSERT_TRUE(player->WaitFor("Popup_SuperBet(Clone)"));
  player->Watch(1);
  Look("super bet over a game");
  EXPECT_FALSE(player->Find("SuperBet/Ribbon"));
  // The ribbon waits until the popup has been put aside.
  Practice::PutsAside(*player);
  EXPECT_TRUE(player->WaitFor("SuperBet/Ribbon", 3));
}

#include <functional>

#include "AppTest.h"

using Integration::IGameLayer;

// The same way through the casino with one thing going wrong at each place on it. The player always ends in an app that
// can be played, with the balance of the server.
class FaultTest : public AppTest, public testing::WithParamInterface<std::string> {
 protected:
  const std::map<std::string, std::function<void()>> faults = {
      {"ConnectionLost", [&] { server.DropConnections(); }},
      {"AnswerLost",
       [&] {
         server.SetSilent(true);
         player->Watch(0.2f);
         server.DropConnections();
         server.SetSilent(false);
       }},
      {"Paused",
       [&] {
         world->SetFocused(false);
         world->SetPaused(true);
         player->Watch(0.1f);
         world->SetPaused(false);
         world->SetFocused(true);
       }},
      {"SessionEnded", [&] { server.EndSessions(); }},
      {"SessionEndedInAWord",
       [&] {
         server.DistortNext("IdleError", "data", "null");
         server.EndSessions();
       }},
      {"Closed",
       [&] {
         Kill();
         Start();
       }},
  };

  // However it looks after the fault: closes what is open, opens the game if need be, and plays on.
  void GoWrong(const std::string& place) {
    SCOPED_TRACE(place);
    faults.at(GetParam())();
    player->Watch(2);
    Look(GetParam() + " " + place);
    int times = 0;  // a game that has just been loaded may still be covered
    for (int i = 0; i < 20 && times < 2; ++i) {
      times = CanSpin() ? times + 1 : 0;
      if (times == 0) player->Tap("Accept");
      if (!IGameLayer::Instance()->Loaded()) TapTheGame("IvrKss_5R", 0);
      player->Watch(2);
    }
    const std::int64_t coins = server.Coins();
    EXPECT_EQ(Player()->CoinBalance(), coins);
    Spin("loss");
    EXPECT_EQ(server.Coins(), coins - 200);
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }
  bool CanSpin() {
    return IGameLayer::Instance()->Loaded() && !Integration::ICasinoManager::Instance()->PopupActive() &&
           !State()->SpinActive() && player->Find("Spin") && !player->Find("Dialog_Processing_Reconnect(Clone)");
  }
};

INSTANTIATE_TEST_SUITE_P(, FaultTest,
                         testing::Values("ConnectionLost", "AnswerLost", "Paused", "SessionEnded",
                                         "SessionEndedInAWord", "Closed"),
                         [](const auto& test) { return test.param; });

TEST_P(FaultTest, LeavesAnAppThatCanBePlayed) {
  Start();
  player->Watch(1);
  GoWrong("loading");
  GoHome();
  GoWrong("in the lobby");
  GoHome();
  ASSERT_TRUE(TapTheGame());
  GoWrong("opening a game");
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  GoWrong("spinning");
  Spin("line");
  player->Watch(0.5f);
  GoWrong("winning");
  ASSERT_TRUE(player->Tap("Home"));
  GoWrong("leaving");
}

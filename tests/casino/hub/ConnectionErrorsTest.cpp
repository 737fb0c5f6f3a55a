#include "HubTest.h"

using namespace Vorq::Casino;
using Integration::IGameLayer;

// The server sends the player away, at four places of the way. The player hears why, and can play on.
class SessionEndTest : public HubTest, public testing::WithParamInterface<const char*> {
 protected:
  void GetSentAway(const std::string& place) {
    SCOPED_TRACE(place);
    server.EndSessions(GetParam());
    const std::map<std::string, DialogType> dialogs = {{"IdleError", DialogType::ErrorConnectionTimeout},
                                                       {"ConcurrencyError", DialogType::ErrorConcurrency}};
    if (const auto dialog = dialogs.find(GetParam()); dialog != dialogs.end()) {
      ASSERT_TRUE(player->WaitUntil([&] { return Dialog() == dialog->second; }, 5));
      player->Watch(2);
      EXPECT_EQ(Dialog(), dialog->second) << "it waits for the player";
      EXPECT_FALSE(State()->CurrentScene() == ApplicationScene::Game);
      Look("hub-" + place + " " + GetParam());
      ASSERT_TRUE(player->Tap("Accept"));
    }
    player->Watch(0.2f);
    ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None && !IGameLayer::Instance()->Loading(); }));
    player->Watch(2);
    ExpectRightBalance();
    ExpectPlayable();
    TakeLog();  // it says what was lost
  }
};

INSTANTIATE_TEST_SUITE_P(, SessionEndTest, testing::Values("IdleError", "ConcurrencyError", "ForcedToLobby"),
                         [](const auto& test) { return std::string(test.param); });

TEST_P(SessionEndTest, LeavesAnAppThatCanBePlayed) {
  GetSentAway("in the lobby");
  GoHome();
  server.SetSilent(true);
  ASSERT_TRUE(player->Tap(game));
  ASSERT_TRUE(player->WaitUntil([] { return IGameLayer::Instance()->Loading(); }));
  player->Watch(0.5f);
  server.SetSilent(false);
  GetSentAway("while a game loads");
  GetSentAway("in a game");
  if (!InGame()) OpenTheGame();
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(State()->SpinActive());
  GetSentAway("in mid-spin");
}

// Nothing but the dialog tells of it, and the game goes on behind it.
TEST_F(HubTest, ALostLineIsSeenUntilItStandsAgain) {
  OpenTheGame();
  server.DropConnections();
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::Reconnecting; }, 2));
  ASSERT_TRUE(player->WaitUntil([] { return Dialog() == DialogType::None; }));
  EXPECT_TRUE(InGame());
  player->Watch(1);
  ExpectPlayable();
  TakeLog();
}

#include "app/AppTest.h"

// Games of the running app that do not open. Each time the player is told, is back in the lobby and can try again.
class ClosedDoorsTest : public AppTest {
 protected:
  void SetUp() override {
    Start();
    EnterTheLobby();
    ASSERT_TRUE(player->WaitFor("Carousel_Game_IvrKss_5R(Clone)"));
  }
  void ExpectThatTheGameStaysClosed(float seconds = 10) {
    ASSERT_TRUE(TapTheGame());
    ASSERT_TRUE(player->WaitFor("Dialog_Message_GameLoadError(Clone)", seconds));
    player->Watch(1);
    EXPECT_EQ(State()->CurrentScene(), Vorq::Casino::ApplicationScene::Lobby);
    EXPECT_EQ(player->Find("GameController"), nullptr);
    ASSERT_TRUE(player->Tap("Accept"));
    player->Watch(1);
  }
  void ExpectThatItOpens() {
    OpenTheGame();
    Spin("loss");
    EXPECT_EQ(server.Coins(), 99'800);
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
  }
};

TEST_F(ClosedDoorsTest, ADamagedBundle) {
  server.DamageNextDownload("game_ivrkss_5r");
  ExpectThatTheGameStaysClosed();
  EXPECT_NE(TakeLog(), "");
  ExpectThatItOpens();
}

TEST_F(ClosedDoorsTest, TheServerRefusesTheMachine) {
  server.RefuseNext("machine/info");
  ExpectThatTheGameStaysClosed();
  EXPECT_NE(TakeLog().find("ERROR LOADING IvrKss_5R"), std::string::npos);
  ExpectThatItOpens();
}

// The game is given up, and the app goes on looking for the server.
TEST_F(ClosedDoorsTest, TheServerDoesNotAnswer) {
  server.SetSilent(true);
  ASSERT_TRUE(TapTheGame());
  ASSERT_TRUE(player->WaitFor("GameController"));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("GameController"); }, 60));
  EXPECT_EQ(TakeLog(), "ERROR LOADING IvrKss_5R\n");
  server.SetSilent(false);
  ASSERT_TRUE(player->WaitFor("Dialog_Message_GameLoadError(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Accept"));
  ExpectThatItOpens();
}

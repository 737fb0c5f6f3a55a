#include "HubTest.h"
#include "casino/events/ClientEvents.h"

using namespace Vorq::Casino;
using Integration::IGameLayer;

// The way into a game and home again.
class GameLaunchTest : public HubTest {
 protected:
  static void Launch(const std::string& id) {
    ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(MakeCounted<LaunchGameEvent>(id), true);
  }
};

TEST_F(GameLaunchTest, TheBackKeyAsksFirst) {
  PressBackKey();
  Look("hub-back in lobby");
  EXPECT_EQ(Dialog(), DialogType::CloseApplicationPrompt);
  PressBackKey();
  EXPECT_EQ(Dialog(), DialogType::None);

  ASSERT_TRUE(player->Tap(game));
  PressBackKey();  // while the game comes
  player->Tap("Cancel");
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(2);

  PressBackKey();
  Look("hub-back in game");
  EXPECT_EQ(Dialog(), DialogType::ReturnToLobbyPrompt);
  ASSERT_TRUE(player->Tap("Cancel"));
  player->Watch(1);
  ExpectPlayable();

  // Who leaves in mid-spin has won all the same.
  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  PressBackKey();
  ASSERT_TRUE(State()->SpinActive());
  ASSERT_TRUE(player->Tap("Accept"));
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  PressBackKey();  // while the game goes
  if (Dialog() == DialogType::CloseApplicationPrompt) PressBackKey();
  ExpectRightBalance();
  ExpectPlayable();
}

TEST_F(GameLaunchTest, TheHomeButtonLeadsHomeOnce) {
  OpenTheGame();
  player->Tap("Home", 0.02f);
  player->Tap("Home", 0.02f);
  ASSERT_TRUE(player->WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  player->Watch(2);
  Look("hub-home");
  ExpectPlayable();

  server.DealNext({"line"});
  ASSERT_TRUE(player->Tap("Spin"));
  player->Tap("Home");
  player->Watch(5);
  ExpectRightBalance();
  ExpectPlayable();
}

TEST_F(GameLaunchTest, OfTwoTilesOneGameOpens) {
  TapBoth(game, "Carousel_Game_ZnKra_5R(Clone)");
  player->Watch(5);
  Look("hub-two tiles");
  player->Tap("Okay");
  player->Watch(2);
  ExpectPlayable();
}

// A link or an offer may ask for a game at any time.
TEST_F(GameLaunchTest, AGameCanBeOpenedWhileAnotherLeaves) {
  OpenTheGame();
  const glm::vec2 home = PlaceOf("Home");
  Input::Press(0, home);
  Input::Release(0, home);
  ASSERT_TRUE(player->WaitUntil([] { return State()->ReturnToLobbyRequestOutbound(); }, 1));
  Launch("IvrKss_5R");
  Launch("IvrKss_5R");
  player->Frame();
  Launch("IvrKss_5R");
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(3);
  Look("hub-again");
  EXPECT_EQ(Dialog(), DialogType::None);
  ExpectPlayable();

  Launch("IvrKss_5R");  // from the game itself
  player->Watch(0.2f);
  Look("hub-slate");
  player->Watch(1);
  ASSERT_TRUE(player->WaitUntil(InGame));
  player->Watch(3);
  ExpectPlayable();
}

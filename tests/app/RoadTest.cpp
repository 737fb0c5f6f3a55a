#include "WorldTest.h"
#include "app/CasinoApp.h"

#include "casino/model/ICasinoModel.h"
#include "engine/drawing/Picture.h"
#include "integration/games/IGameLayer.h"
#include "practice/session/PracticePlayer.h"

using namespace Vorq::Casino;
using Integration::IGameLayer;

// The whole app, as a player sees it. Pictures of the way are in build/road.
class RoadTest : public WorldTest {
 protected:
  RoadTest() {
    Platform::Background::isInstant = false;
    std::filesystem::create_directories("build/road");
    app.Start();
  }
  static void Look(const std::string& name) { Picture::OfScreen().Save("build/road/" + name + ".png"); }
  static Ref<IPlayerModel> Player() { return ICasinoModel::Instance()->PlayerModel(); }
  std::string TextOf(std::string_view name) {
    SceneObject* const object = player.Find(name);
    const Label* const label = object ? object->GetBelow<Label>() : nullptr;
    return label ? label->text : "";
  }

  void EnterTheLobby() {
    ASSERT_TRUE(player.WaitFor("TopHud(Clone)"));
    ASSERT_TRUE(player.WaitUntil([&] { return player.Find("LoadingScreen") == nullptr; }));
  }
  void OpenTheGame() {
    ASSERT_TRUE(player.WaitFor("Carousel_Game_IvrKss_5R(Clone)"));
    ASSERT_TRUE(player.Tap("Carousel_Game_IvrKss_5R(Clone)"));
    ASSERT_TRUE(player.WaitUntil([] { return IGameLayer::Instance()->Loaded(); }));
    player.Watch(1.5f);
  }
  // From the touch to the moment when the next spin is possible.
  void Spin(const std::string& outcome) {
    app.Server()->DealNext({outcome});
    ASSERT_TRUE(player.Tap("Spin"));
    ASSERT_TRUE(player.WaitUntil([] { return !ICasinoModel::Instance()->ApplicationStateModel()->SpinActive(); }));
  }

  App::CasinoApp app{{}};
  Practice::PracticePlayer player{World::Instance()};
};

TEST_F(RoadTest, LeadsFromTheLoadingScreenIntoAGameAndBack) {
  player.Watch(0.5f);
  Look("1-loading");
  EnterTheLobby();
  player.Watch(1);
  Look("2-lobby");
  EXPECT_EQ(TextOf("Coins"), "100,000");

  OpenTheGame();
  Look("3-game");
  Spin("loss");
  EXPECT_EQ(Player()->CoinBalance(), 99'800);
  Spin("line");
  Look("4-win");
  player.Watch(4);
  Look("5-counted");
  EXPECT_EQ(Player()->CoinBalance(), app.Server()->Coins());
  EXPECT_GT(Player()->CoinBalance(), 99'600);

  ASSERT_TRUE(player.Tap("Home"));
  ASSERT_TRUE(player.WaitUntil([] { return !IGameLayer::Instance()->Loaded(); }));
  player.Watch(2);
  Look("6-lobby again");
  EXPECT_EQ(player.Find("Spin"), nullptr) << "the dash has made room for the footer";
  OpenTheGame();
  Look("7-game again");
}

TEST_F(RoadTest, ALostConnectionCostsNoSpin) {
  EnterTheLobby();
  OpenTheGame();
  app.Server()->DealNext({"line"});
  ASSERT_TRUE(player.Tap("Spin"));
  app.Server()->SetSilent(true);
  player.Watch(0.3f);
  app.Server()->DropConnections();
  app.Server()->SetSilent(false);
  ASSERT_TRUE(player.WaitUntil([] { return !ICasinoModel::Instance()->ApplicationStateModel()->SpinActive(); }));
  player.Watch(1);
  Look("8-answered after all");
  player.Watch(4);
  const std::int64_t coins = app.Server()->Coins();
  EXPECT_EQ(Player()->CoinBalance(), coins);
  Look("9-connected again");
  Spin("loss");
  EXPECT_EQ(Player()->CoinBalance(), coins - 200) << "the player can play on";
  TakeLog();  // it says that the line was lost
}

TEST_F(RoadTest, AGameThatCannotBeLoadedLeavesThePlayerInTheLobby) {
  EnterTheLobby();
  app.Server()->FailNextDownload("game_ivrkss_5r");
  ASSERT_TRUE(player.WaitFor("Carousel_Game_IvrKss_5R(Clone)"));
  ASSERT_TRUE(player.Tap("Carousel_Game_IvrKss_5R(Clone)"));
  ASSERT_TRUE(player.WaitFor("Dialog_Message_GameLoadError(Clone)"));
  player.Watch(1);
  Look("10-game failed");
  ASSERT_TRUE(player.Tap("Accept"));
  player.Watch(1);
  OpenTheGame();  // the second time it comes
  TakeLog();  // it says what was missing
}

// Two hundred spins, in which the screen and the server never disagree.
TEST_F(RoadTest, PlaysForHours) {
  Practice::PracticePlayer hasty(World::Instance(), 0.05f);
  EnterTheLobby();
  OpenTheGame();
  for (int spin = 0; spin < 200; ++spin) {
    ASSERT_TRUE(hasty.Tap("Spin"));
    ASSERT_TRUE(hasty.WaitUntil([] { return !ICasinoModel::Instance()->ApplicationStateModel()->SpinActive(); }))
        << "spin " << spin;
    ASSERT_EQ(Player()->CoinBalance(), app.Server()->Coins()) << "spin " << spin;
  }
}

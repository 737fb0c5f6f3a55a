#include "WorldTest.h"
#include "app/CasinoApp.h"
#include "casino/model/ICasinoModel.h"
#include "engine/drawing/Picture.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainer.h"
#include "integration/games/IGameLayer.h"
#include "practice/session/PracticePlayer.h"

using namespace Games::Shared;
using Integration::IGameLayer;

// What a player sees of a win in the first game. Rows of pictures are in build/wins.
class WinTest : public WorldTest {
 protected:
  WinTest() {
    Platform::Background::isInstant = false;
    std::filesystem::create_directories("build/wins");
    app.Start();
  }

  void OpenTheGame() {
    ASSERT_TRUE(player.WaitFor("TopHud(Clone)"));
    ASSERT_TRUE(player.WaitUntil([&] { return player.Find("LoadingScreen") == nullptr; }));
    ASSERT_TRUE(player.WaitFor("Carousel_Game_IvrKss_5R(Clone)"));
    ASSERT_TRUE(player.Tap("Carousel_Game_IvrKss_5R(Clone)"));
    ASSERT_TRUE(player.WaitUntil([] { return IGameLayer::Instance()->Loaded(); }));
    player.Watch(1.5f);
    reels = player.Find("Reels")->Get<ReelContainer>();
  }
  // Until the reels rest.
  void Spin(const std::string& outcome) {
    app.Server()->DealNext({outcome});
    ASSERT_TRUE(player.Tap("Spin"));
    ASSERT_TRUE(player.WaitUntil([&] { return Is(reels->State(), ReelState::Stopped); }));
  }
  // One picture after another, from left to right and from top to bottom.
  void Film(const std::string& name, int framesBetween) {
    static constexpr int columns = 4, rows = 6;
    const glm::ivec2 size = Picture::OfScreen().Size();
    Picture sheet({size.x * columns, size.y * rows});
    for (int i = 0; i < columns * rows; ++i) {
      const Picture shown = Picture::OfScreen();
      const glm::ivec2 corner(i % columns * size.x, i / columns * size.y);
      for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) sheet.Row(corner.y + y)[corner.x + x] = shown.At({x, y});
      }
      for (int frame = 0; frame < framesBetween; ++frame) player.Frame();
    }
    sheet.Save("build/wins/" + name + ".png");
  }
  // The names of the lines and frames that are lit.
  std::string Lit() {
    std::string lit;
    for (const char* group : {"Lines", "Boxes"}) {
      for (const auto& child : player.Find(group)->Children()) lit += child->Active() ? child->name + " " : "";
    }
    return lit;
  }
  // The win sounds that play.
  std::string Heard() {
    std::string heard;
    for (const AudioHolder* sound : player.Find("WinSounds")->AllBelow<AudioHolder>()) {
      if (sound->isPlaying) heard += sound->Owner().name + " ";
    }
    return heard;
  }
  // Compares each frame with the one before: a symbol may grow and shrink, but not at a single blow.
  void LookForJumps() {
    std::map<const Symbol*, float> sizes;
    for (const auto& column : reels->DisplayingSymbols()) {
      for (const auto& symbol : column) {
        const float size = sizes[symbol.Get()] = symbol->Owner().localScale.y;
        const auto before = sizesBefore.find(symbol.Get());
        if (before != sizesBefore.end()) largestJump = std::max(largestJump, std::abs(size - before->second));
      }
    }
    sizesBefore = sizes;
  }

  App::CasinoApp app{{}};
  Practice::PracticePlayer player{World::Instance()};
  Ref<ReelContainer> reels;
  std::map<const Symbol*, float> sizesBefore;
  float largestJump = 0;
};

TEST_F(WinTest, ShowsAllWinsTogetherAndThenOneAfterAnother) {
  Screen::Set({640, 360});
  OpenTheGame();
  Spin("two lines");
  EXPECT_EQ(Heard(), "Three ");
  Film("two lines", 8);
  Spin("huge win");
  EXPECT_EQ(Heard(), "Five ");
  Film("huge win", 8);
  Spin("scatter");
  EXPECT_EQ(Heard(), "Scatter ");
  EXPECT_EQ(Lit(), "Box12 Box32 Box41 ") << "symbols anywhere, and no line";
  Film("scatter", 8);
}

TEST_F(WinTest, GoesOnUntilTheNextSpin) {
  OpenTheGame();
  Spin("two lines");
  player.Watch(0.3f);
  Picture::OfScreen().Save("build/wins/all lines.png");
  std::vector<std::string> seen{Lit()};
  for (int frame = 0; frame < 900; ++frame) {
    player.Frame();
    if (const std::string lit = Lit(); !lit.empty() && lit != seen.back()) seen.push_back(lit);
  }
  ASSERT_GE(seen.size(), 7) << "all, and each of the two at least three times";
  EXPECT_NE(seen[1], seen[2]);
  EXPECT_EQ(seen[1], seen[3]);
  EXPECT_EQ(seen[1], seen[5]);
  Spin("loss");
  player.Watch(1);
  EXPECT_EQ(Lit(), "");
}

// The next spin may begin while the last win is still being counted.
TEST_F(WinTest, MakesWayForTheNextSpin) {
  Screen::Set({640, 360});
  OpenTheGame();
  Spin("huge win");
  player.Watch(0.7f);
  app.Server()->DealNext({"two lines"});
  ASSERT_TRUE(player.Tap("Spin"));
  Film("next spin", 3);
  ASSERT_TRUE(player.WaitUntil([&] { return Is(reels->State(), ReelState::Stopped); }));
  player.Watch(6);
  EXPECT_EQ(Vorq::Casino::ICasinoModel::Instance()->PlayerModel()->CoinBalance(), app.Server()->Coins());
}

TEST_F(WinTest, AutoPlayShowsItsWins) {
  OpenTheGame();
  app.Server()->DealNext({"two lines", "loss", "scatter"});
  SceneObject& button = *player.Find("Spin");
  const glm::vec2 place(Canvas::Above(button)->ViewCamera()->WorldToScreen({button.Rect()->WorldRect().Center(), 0}));
  Input::Press(0, place);
  player.Watch(2);
  Input::Release(0, place);
  ASSERT_TRUE(player.WaitUntil([&] { return !Lit().empty(); }));
  int frames = 0;
  for (; !Lit().empty(); ++frames) player.Frame();
  EXPECT_GT(frames, 60) << "long enough to see what has won";
  ASSERT_TRUE(player.WaitUntil([&] { return Lit() == "Box12 Box32 Box41 "; })) << "and it goes on";
}

// Whenever the player presses the button, the lights go out and no symbol jumps back to its place.
TEST_F(WinTest, EndsCleanlyAtAnyMoment) {
  OpenTheGame();
  World::Instance().ReadyToDraw.Add({&stage, [this] { LookForJumps(); }});
  for (int moment = 0; moment < 12; ++moment) {
    Spin(moment % 2 ? "scatter" : "two lines");
    for (int frame = 0; frame < moment * 19; ++frame) player.Frame();
    app.Server()->DealNext({"loss"});
    ASSERT_TRUE(player.Tap("Spin"));
    ASSERT_FALSE(Is(reels->State(), ReelState::Stopped)) << "moment " << moment;
    EXPECT_EQ(Lit(), "") << "moment " << moment;
    ASSERT_TRUE(player.WaitUntil([&] { return Is(reels->State(), ReelState::Stopped); }));
  }
  EXPECT_GT(largestJump, 0);
  EXPECT_LT(largestJump, 0.08f);
}

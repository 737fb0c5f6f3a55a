#include "PictureSheet.h"
#include "app/AppTest.h"
#include "engine/input/Input.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainer.h"
#include "integration/cabinet/ICabinetManager.h"

using namespace Games::Shared;

// What a player sees and hears of the wins in the first game. Rows of pictures are in build/wins.
class WinTest : public AppTest {
 protected:
  WinTest() {
    std::filesystem::create_directories("build/wins");
    Screen::Set({640, 360});
    Start();
    EnterTheLobby();
    OpenTheGame();
    reels = player->Find("Reels")->Get<ReelContainer>();
  }

  void AwaitTheReels() {
    ASSERT_TRUE(player->WaitUntil([&] { return Is(reels->State(), ReelState::Stopped); }));
  }
  // Until the reels rest, and the win begins.
  void Win(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    AwaitTheReels();
  }
  void StartAutoPlay(const std::vector<std::string>& outcomes) {
    server.DealNext(outcomes);
    SceneObject& button = *player->Find("Spin");
    const glm::vec2 place(Canvas::Above(button)->ViewCamera()->WorldToScreen({button.Rect()->WorldRect().Center(), 0}));
    Input::Press(0, place);
    player->Watch(2);
    Input::Release(0, place);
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
      for (int frame = 0; frame < framesBetween; ++frame) player->Frame();
    }
    sheet.Save("build/wins/" + name + ".png");
  }
  // The names of the lines and frames that are lit.
  std::string Lit() {
    std::string lit;
    const SceneObject& machine = *reels->Owner().Parent()->Parent();
    for (const char* group : {"Lines", "Boxes"}) {
      const SceneObject& lights = *machine.Child("Wins")->Child(group);
      for (const auto& child : lights.Children()) lit += child->Active() ? child->name + " " : "";
    }
    return lit;
  }
  // The win sounds that play.
  std::string Heard() {
    std::string heard;
    for (const AudioHolder* sound : player->Find("WinSounds")->AllBelow<AudioHolder>()) {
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

  Ref<ReelContainer> reels;
  std::map<const Symbol*, float> sizesBefore;
  float largestJump = 0;
  Object watcher;
};

TEST_F(WinTest, ShowsLinesAndScattersWithTheirSounds) {
  Win("two lines");
  EXPECT_EQ(Lit(), "Line3 Line4 Box00 Box02 Box11 Box20 Box22 ");
  EXPECT_EQ(Heard(), "Three ");
  Film("two lines", 8);
  Win("scatter");
  EXPECT_EQ(Lit(), "Box12 Box32 Box41 ") << "symbols anywhere, and no line";
  EXPECT_EQ(Heard(), "Scatter ");
  Film("scatter", 8);
  Win("huge win");
  EXPECT_EQ(Heard(), "Five ");
  Film("huge win", 8);
  ASSERT_TRUE(player->Tap("CollectWin"));
  AwaitTheEndOfTheSpin();
  for (const char* outcome : {"free games", "pick"}) {
    Win(outcome);
    EXPECT_EQ(Heard(), "Scatter ") << outcome << " pays nothing itself, but leads there";
    ComeHome();
  }
  Win("jackpot");
  EXPECT_EQ(Heard(), "Five ") << "however few symbols it takes";
}

// A row of pictures for each, in build/wins/sizes.png: less than the bet, the bet, four, and five and a half times the
// bet.
TEST_F(WinTest, FeelDifferentByTheirSize) {
  PictureSheet sheet(8);
  const struct {
    const char* outcome;
    const char* heard;
    bool isCelebrated;
  } wins[] = {{"small win", "Chime ", false},
              {"two lines", "Three ", false},
              {"win", "Four ", false},
              {"three lines", "Four ", true}};
  float before = 0;
  for (const auto& [outcome, heard, isCelebrated] : wins) {
    SCOPED_TRACE(outcome);
    float seconds = 0;
    Object hearer;
    Integration::CabinetInterface::ICabinetManager::Instance()->WinRollupStartedEvent.Add(
        {&hearer, [&](float duration) { seconds = duration; }});
    Win(outcome);
    EXPECT_EQ(Heard(), heard);
    for (int picture = 0; picture < 8; ++picture) {
      sheet.Add();
      player->Watch(0.4f);
      if (picture == 2) {
        EXPECT_EQ(player->Find("Celebration")->Child("Banner")->Active(), isCelebrated);
      }
    }
    EXPECT_GE(seconds, before) << "the greater, the longer it is counted";
    before = seconds;
  }
  EXPECT_GT(before, 2);
  sheet.Save("build/wins/sizes.png");
}

// From nine times the bet on, they have the whole screen. A row of pictures for each, in build/wins/great.png.
TEST_F(WinTest, HaveTheScreenForThemselvesWhenTheyAreGreat) {
  PictureSheet sheet(10);
  for (const auto& [outcome, popup] :
       {std::pair("big win", "WinEvent_BigWin(Clone)"), std::pair("big win 2", "WinEvent_GreatWin(Clone)"),
        std::pair("huge win", "WinEvent_MassiveWin(Clone)")}) {
    SCOPED_TRACE(outcome);
    Win(outcome);
    for (int picture = 0; picture < 20; ++picture) {
      player->Watch(0.4f);
      sheet.Add();
    }
    EXPECT_TRUE(player->Find(popup));
    ASSERT_TRUE(player->Tap("CollectWin"));
    for (int picture = 0; picture < 10; ++picture) {
      player->Watch(0.3f);
      sheet.Add();
    }
    AwaitTheEndOfTheSpin();
    ExpectTheBalanceOfTheServer();
  }
  sheet.Save("build/wins/great.png");
}

// The casino leaves them to the game as long as free games go on.
TEST_F(WinTest, AreCelebratedInFreeGamesToo) {
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitUntil([&] {
    // So small a bet makes any win a great one.
    server.DistortNext("machine/spin", "data.spinResult.BetInformation.TotalWager", "10");
    SceneObject* const celebration = player->Find("GreatCelebration");
    return celebration && celebration->Child("Banner")->Active();
  }));
  Film("great win in free games", 8);
  ComeHome();
}

// The celebration counts them, and it alone: the meter below the reels shows at once what they come to.
TEST_F(WinTest, AreCountedOnlyOnceWhenTheyAreGreat) {
  const Label& meter = *player->Find("Win")->Child("Amount")->Get<Label>();
  const auto isCelebrated = [&] { return player->Find("CollectWin") != nullptr; };
  for (const char* outcome : {"big win", "jackpot"}) {
    SCOPED_TRACE(outcome);
    Win(outcome);
    std::set<std::string> shown;
    int frames = 0;
    for (; frames < 600 && !isCelebrated(); ++frames) {
      player->Frame();
      if (meter.color.a > 0) shown.insert(meter.text);
    }
    EXPECT_LT(frames, 180) << "as soon as the player has seen what has won";
    player->Watch(11);
    shown.insert(meter.text);
    EXPECT_EQ(shown.size(), 1) << testing::PrintToString(shown);
    EXPECT_EQ(player->Find("CollectWin")->Parent()->Child("Amount")->Get<Label>()->text, meter.text);
    ASSERT_TRUE(player->Tap("CollectWin"));
    AwaitTheEndOfTheSpin();
    ExpectTheBalanceOfTheServer();
  }
}

TEST_F(WinTest, GoesOnUntilTheNextSpin) {
  Win("two lines");
  std::vector<std::string> seen{Lit()};
  for (int frame = 0; frame < 900; ++frame) {
    player->Frame();
    if (const std::string lit = Lit(); !lit.empty() && lit != seen.back()) seen.push_back(lit);
  }
  ASSERT_GE(seen.size(), 7) << "all, and each of the two at least three times";
  EXPECT_NE(seen[1], seen[2]);
  EXPECT_EQ(seen[1], seen[3]);
  EXPECT_EQ(seen[1], seen[5]);
  Win("loss");
  player->Watch(1);
  EXPECT_EQ(Lit(), "");
}

// The next spin may begin while the last win is still being counted.
TEST_F(WinTest, MakesWayForTheNextSpin) {
  Win("huge win");
  player->Watch(0.7f);
  server.DealNext({"two lines"});
  ASSERT_TRUE(player->Tap("Spin"));
  Film("next spin", 3);
  AwaitTheReels();
  player->Watch(6);
  EXPECT_EQ(Player()->CoinBalance(), server.Coins());
}

TEST_F(WinTest, AutoPlayShowsItsWins) {
  StartAutoPlay({"two lines", "loss", "scatter"});
  ASSERT_TRUE(player->WaitUntil([&] { return !Lit().empty(); }));
  int frames = 0;
  for (; !Lit().empty(); ++frames) player->Frame();
  EXPECT_GT(frames, 60) << "long enough to see what has won";
  ASSERT_TRUE(player->WaitUntil([&] { return Lit() == "Box12 Box32 Box41 "; })) << "and it goes on";

  // A press while the win is counted ends it, and the player has the button back.
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(4);
  EXPECT_FALSE(State()->SpinActive());
  Win("loss");
}

// It ends there, as before anything else that wants an answer.
TEST_F(WinTest, AutoPlayMakesWayForTheCelebration) {
  StartAutoPlay({"big win"});
  ASSERT_TRUE(player->WaitFor("CollectWin"));
  const std::int64_t coins = server.Coins();
  player->Watch(6);
  EXPECT_EQ(server.Coins(), coins) << "no other spin meanwhile";
  ASSERT_TRUE(player->Tap("CollectWin"));
  AwaitTheEndOfTheSpin();
  ExpectTheBalanceOfTheServer();
  Win("scatter");
}

// Whenever the player presses the button, the lights go out and no symbol jumps back to its place.
TEST_F(WinTest, EndsCleanlyAtAnyMoment) {
  world->ReadyToDraw.Add({&watcher, [this] { LookForJumps(); }});
  for (int moment = 0; moment < 12; ++moment) {
    Win(moment % 2 ? "scatter" : "two lines");
    for (int frame = 0; frame < moment * 19; ++frame) player->Frame();
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_FALSE(Is(reels->State(), ReelState::Stopped)) << "moment " << moment;
    EXPECT_EQ(Lit(), "") << "moment " << moment;
    AwaitTheReels();
  }
  EXPECT_GT(largestJump, 0);
  EXPECT_LT(largestJump, 0.08f);
}

// Who starts auto-play while the last win is counted sees the next one on the reels first, too.
TEST_F(WinTest, WaitForTheReelsWhenASpinHasCutTheLastOneShort) {
  Win("three lines");
  StartAutoPlay({"big win"});
  const auto isCelebrated = [] { return Integration::ICasinoManager::Instance()->PopupActive(); };
  ASSERT_FALSE(Is(reels->State(), ReelState::Stopped)) << "auto-play has begun";
  ASSERT_TRUE(player->WaitUntil([&] { return isCelebrated() || Is(reels->State(), ReelState::Stopped); }));
  EXPECT_FALSE(isCelebrated());
  AwaitTheEndOfTheSpin();
}

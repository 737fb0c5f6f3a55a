#include "ReelArea.h"

namespace Games::Shared {

namespace {

// Three reels, and what they tell the game.
class ReelContainerTest : public ReelArea {
 protected:
  ReelContainerTest() {
    for (int i = 0; i < 3; ++i) reels.reels.push_back(&AddReel(i));
    reels.symbolPool = &pool;
    reels.allowSlamQueue = true;
    reels.Owner().SetActive(true);
    Frames(1);
    reels.Initialize(3, {strip, strip, strip}, {}, {0, 0, 0});
    KeepDiary(reels);
  }

  void Do(char step) {
    switch (step) {
      case 'p':
        return reels.PrepareSpin();
      case 's':
        return reels.Spin();
      case 'r':  // the server's reply
        return reels.SetReelStops({5, 5, 5});
      case 'x':
        return reels.Slam();
      case '0':
      case '1':
      case '2':  // the player touches that reel
        return reels.reels[step - '0']->OnColliderDown();
      case 'f':
        return reels.SpinForever(true, std::vector<int>());
      case 'e':
        return reels.SpinForever(false, std::vector<int>());
      case 'c':
        return reels.CancelSpin();
      case '.':
        return Frames(30);
      case '|':
        diary += "| ";
    }
  }

  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
};

struct AreaSpin {
  const char* name;
  const char* script;  // each letter is one thing that happens, a dot is half a second
  const char* events;
  std::vector<float> startDelays = {0, 0, 0};
  bool clips = false;
};
void PrintTo(const AreaSpin& spin, std::ostream* out) { *out << spin.name; }

class ReelAreaSpinTest : public ReelContainerTest, public testing::WithParamInterface<AreaSpin> {};

}  // namespace

TEST_P(ReelAreaSpinTest, TellsTheGameInOrder) {
  const AreaSpin& spin = GetParam();
  for (size_t i = 0; i < reels.reels.size(); ++i) {
    reels.reels[i]->startDelay = spin.startDelays[i];
    for (const char* clip : {"ReelWind", "ReelBounce"}) {
      if (spin.clips) reels.reels[i]->Owner().Ensure<ClipPlayer>().Add(TestClips().Get<Clip>(clip));
    }
  }
  for (const char* step = spin.script; *step; ++step) Do(*step);
  EXPECT_EQ(diary, spin.events);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
}

INSTANTIATE_TEST_SUITE_P(
    Spins, ReelAreaSpinTest,
    testing::Values(AreaSpin{"Normal", "ps|r......",
                             "first start0 start1 start2 all | land0 stop0 land1 stop1 land2 stop2 end "},
                    AreaSpin{"OneStartsAfterAnother",
                             "psr|......",
                             "first start0 | start1 start2 all land0 stop0 land1 stop1 land2 stop2 end ",
                             {0, 0.1f, 0.2f}},
                    AreaSpin{"WindingTogether",
                             "ps|.r|......",
                             "first start0 start1 start2 | all | land0 stop0 land1 stop1 land2 stop2 end ",
                             {0, 0, 0},
                             true},
                    AreaSpin{"SlamBeforeTheReply", "ps.x|r",
                             "first start0 start1 start2 all slam-1 | land0 stop0 land1 stop1 land2 stop2 end "},
                    AreaSpin{"SlamAfterTheReply", "psr|x",
                             "first start0 start1 start2 all | slam-1 land0 stop0 land1 stop1 land2 stop2 end "},
                    AreaSpin{"SlamAtRest", "x|psr......|x",
                             "| first start0 start1 start2 all land0 stop0 land1 stop1 land2 stop2 end | "},
                    AreaSpin{"TouchOfTheLastReel", "psr2|......",
                             "first start0 start1 start2 all slam2 land2 stop2 | land0 stop0 land1 stop1 end "},
                    AreaSpin{"TouchOfTheFirstReel", "psr0|......",
                             "first start0 start1 start2 all slam0 land0 stop0 | land1 stop1 land2 stop2 end "},
                    AreaSpin{"SpinForever", "psrf....|e......",
                             "first start0 start1 start2 all | land0 stop0 land1 stop1 land2 stop2 end "},
                    AreaSpin{"Cancel", "ps.c|..", "first start0 start1 start2 all | "},
                    AreaSpin{"AfterARefusedOne", "ps.xc|psr......",
                             "first start0 start1 start2 all slam-1 | "
                             "first start0 start1 start2 all land0 stop0 land1 stop1 land2 stop2 end "}),
    [](const auto& info) { return info.param.name; });

TEST_F(ReelContainerTest, GoesOnWhenItsFirstReelIsHeld) {
  reels.reels[0]->locked = true;
  for (const char step : std::string("psr......")) Do(step);
  EXPECT_EQ(diary, "first start1 start2 all land1 stop1 land2 stop2 end ");
  EXPECT_EQ(reels.SymbolWindow()[0], (std::vector<std::string>{"F", "G", "A"}));
}

TEST_F(ReelContainerTest, TellsNobodyOfASlamThatComesToNothing) {
  reels.allowSlamQueue = false;
  reels.Initialize(3, {strip, strip, strip}, {}, {0, 0, 0});
  for (const char step : std::string("ps.xrx")) Do(step);
  EXPECT_EQ(diary, "first start0 start1 start2 all slam-1 land0 stop0 land1 stop1 land2 stop2 end ");
}

TEST_F(ReelContainerTest, RefusesStopsForOtherReels) {
  for (const char step : std::string("ps.")) Do(step);
  reels.SetReelStops({1, 2});
  EXPECT_EQ(TakeLog(), "Error: Invalid number of reel stops: 2\n");
  reels.SetReelStops({-1000000000, 2000000000, 7});  // nonsense, but there is a place for it
  Frames(200);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
  EXPECT_EQ(reels.SymbolWindow()[2], (std::vector<std::string>{"A", "B", "C"}));
  EXPECT_FALSE(reels.Reel(-1) || reels.Reel(3));
}

}  // namespace Games::Shared

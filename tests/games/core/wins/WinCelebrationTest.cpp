/*
 * Checks how long a win celebration lasts, what cuts it short, and how the size of a win chooses
 * the duration of its rollup. Test steps take the place of the intro, outro and stop flows and
 * write to one shared diary, which is emptied whenever it is read.
 */
#include "WinPresentationTest.h"
#include "games/core/GameTest.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/celebration/WinCelebrationController.h"
#include "games/core/wins/celebration/WinThresholdsHelper.h"

namespace Games::Shared {

class WinCelebrationTest : public GameTest {
 protected:
  WinCelebrationTest() {
    TestStep::diary = "";
    object.SetActive(false);
    for (const auto& [flow, name] : {std::pair{&celebration.introFlow, "I"},
                                     {&celebration.outroFlow, "O"},
                                     {&celebration.stopCelebrationFlow, "S"}}) {
      *flow = &stage.AddChild(name).Add<TestStep>();
    }
    // The flows are in place before the object wakes up.
    object.SetActive(true);
  }
  std::string Diary() { return std::exchange(TestStep::diary, ""); }

  SceneObject& object = stage.AddChild("Celebration", false);
  WinCelebrationController& celebration = object.Add<WinCelebrationController>();
};

TEST_F(WinCelebrationTest, LastsUntilTheWinIsCountedButNotTooShort) {
  for (const int counted : {120, 480}) {  // frames
    celebration.PerformDelayAction({});
    EXPECT_EQ(Diary(), "I");
    Frames(counted);
    Cabinet().WinRollupCompleteEvent(false);
    // A count that ends after 120 frames is followed by 190 more, 310 in all, before the outro is
    // expected. One of 480 adds none, so there the report itself has to bring the outro.
    Frames(310 - std::min(310, counted));
    EXPECT_EQ(Diary(), "I/O") << counted;
    celebration.StartCelebration();
    EXPECT_EQ(Diary(), "") << "one after another";
    dynamic_cast<TestStep&>(*celebration.outroFlow).Finish();
  }
  celebration.StartCelebration();
  Frames(20);
  Casino().SetPopup(true);
  EXPECT_EQ(Diary(), "II/O/S") << "a popup cuts it short";
  Frames(500);
  Cabinet().WinRollupCompleteEvent(true);
  EXPECT_EQ(Diary(), "");
}

TEST_F(WinCelebrationTest, CountsLongerWhatIsMore) {
  auto& bet = stage.Add<TestBet>();
  auto& values = stage.AddChild("Values", false).Add<ThresholdValues>();
  values.betInfoForwarder = &bet;
  values.thresholdValues = {{10, 2}, {2, 1}};
  values.Owner().SetActive(true);
  IBetInfo info;
  info.TotalWager = 100;
  info.CreditsPerLine = 10;
  bet.ForwardParsedData(info);
  // 150 is 1.5 times the wager of 100 and reaches no threshold, 250 passes 2 and 5000 passes 10.
  // Measured against the 10 credits of a line, 150 is 15 times as much and gets 2.
  EXPECT_EQ(values.FindRollupDuration(150), 0);
  EXPECT_EQ(values.FindRollupDuration(250), 1);
  EXPECT_EQ(values.FindRollupDuration(5000), 2);
  values.thresholdType = ThresholdType::LineWin;
  EXPECT_EQ(values.FindRollupDuration(150), 2);
}

}  // namespace Games::Shared

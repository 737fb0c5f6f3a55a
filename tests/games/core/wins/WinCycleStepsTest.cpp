/*
 * Checks the steps that present a list of wins, one after another or all together, and report when
 * they are done. A lamp takes the place of real elements and writes a win's index when it is
 * shown, and the index with a slash when it is stopped. The finished callback adds a full stop to
 * the same diary, so one string tells the order of it all. Reading the diary empties it.
 */
#include "WinPresentationTest.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/WinCycleSteps.h"

namespace Games::Shared {

static const Registered<Lamp> registeredLamp;

namespace {

class WinCycleStepsTest : public WorldTest {
 protected:
  WinCycleStepsTest() { Lamp::diary = ""; }

  template <class Step>
  Step& Make() {
    auto& step = stage.Add<Step>();
    step.presentationElements = {&lamp};
    return step;
  }
  static WinList Wins(int count, int first = 1) {
    WinList wins;
    for (int i = 0; i < count; ++i) {
      wins.push_back(MakeCounted<IWinData>());
      wins.back()->WinIndex = first + i;
    }
    return wins;
  }
  std::string Diary() { return std::exchange(Lamp::diary, ""); }

  Lamp& lamp = stage.Add<Lamp>();
  DelayCallback finished{&stage, [](IDelayElement&) { Lamp::diary += "."; }};
};

}  // namespace

TEST_F(WinCycleStepsTest, ShowsOneWinAfterAnother) {
  auto& step = Make<CycleWinsStep>();
  step.PerformDelayAction(finished);
  EXPECT_EQ(Diary(), ".") << "without wins it is done at once";

  step.minWinDisplayTime = 1;
  step.UpdateWinsList(Wins(2));
  step.PerformDelayAction(finished);
  EXPECT_EQ(Diary(), "1");
  Frames(70);
  // The first win goes after its second, which is 60 frames. By frame 70 the other one isn't up
  // yet, as there is a pause between the two.
  EXPECT_EQ(Diary(), "1/");
  Frames(100);
  EXPECT_EQ(Diary(), "22/.");

  step.waitForComplete = false;
  step.PerformDelayAction(finished);
  EXPECT_EQ(Diary(), "1.") << "the flow goes on while the wins are shown";
  Frames(200);
  EXPECT_EQ(Diary(), "1/22/");
}

TEST_F(WinCycleStepsTest, WaitsForElementsThatTakeLonger) {
  auto& step = Make<CycleWinsStep>();
  lamp.isQuick = false;
  step.UpdateWinsList(Wins(1));
  step.PerformDelayAction(finished);
  Frames(200);
  EXPECT_EQ(Diary(), "1");
  lamp.Finish();
  Frames(1);
  EXPECT_EQ(Diary(), "1/.");
}

TEST_F(WinCycleStepsTest, ShowsAllWinsTogether) {
  auto& step = Make<AllWinsStep>();
  step.UpdateWinsList(Wins(3));
  step.PerformDelayAction(finished);
  EXPECT_EQ(Diary(), "1231/2/3/.") << "there was nothing to wait for";
  step.minDisplayTime = 1;
  step.PerformDelayAction(finished);
  Frames(50);
  EXPECT_EQ(Diary(), "123");
  Frames(20);
  EXPECT_EQ(Diary(), "1/2/3/.");
}

// The next spin ends it at any moment, and whatever an element still has to say then is too late.
TEST_F(WinCycleStepsTest, StopsEverythingWhenTheNextSpinBegins) {
  lamp.isQuick = false;
  // The lamp reports while it is being stopped, and that must not count as the end of a win.
  lamp.reportsInStop = true;
  auto& cycle = Make<CycleWinsStep>();
  auto& all = Make<AllWinsStep>();
  for (WinCycleStepBase* step : std::initializer_list<WinCycleStepBase*>{&cycle, &all}) {
    step->UpdateWinsList(Wins(2));
    step->PerformDelayAction(finished);
    Frames(2);
    step->UpdateWinsList(Wins(1, 7));  // the next reply is there already
    Diary();
    step->InterruptReset(false);
    // Both wins of the old list are stopped, although the cycle has shown only the first, and win
    // 7 of the new list is left alone. There is no full stop, because an interrupted step doesn't
    // report.
    EXPECT_EQ(Diary(), "1/2/");
    Frames(300);
    EXPECT_EQ(Diary(), "");
  }
}

// As a game has it: each section has elements of its own, and a win is over when only its last element still plays.
TEST_F(WinCycleStepsTest, ServesGamesThatEndAWinEarlier) {
  struct HastyStep : CycleWinsStep {
    std::vector<Ref<IWinCyclePresentationElement>> PresentationElements(const Counted<IWinData>&) const override {
      return ownElements;
    }
    // With two elements the win ends as soon as one is left. The step then stops both, so the lamp
    // that never finished goes out too.
    bool WinPresentationComplete() const override {
      return presentingElements.size() <= 1 || CycleWinsStep::WinPresentationComplete();
    }
    std::vector<Ref<IWinCyclePresentationElement>> ownElements;
  };
  auto& step = stage.Add<HastyStep>();
  auto& other = stage.AddChild("Other").Add<Lamp>();
  lamp.isQuick = other.isQuick = false;
  step.ownElements = {&lamp, &other};
  step.UpdateWinsList(Wins(1));
  step.PerformDelayAction(finished);
  Frames(30);
  EXPECT_EQ(Diary(), "11");
  other.Finish();
  Frames(1);
  EXPECT_EQ(Diary(), "1/1/.");
}

TEST_F(WinCycleStepsTest, AnElementThatFailsHoldsNothingUp) {
  lamp.isBroken = true;
  auto& step = Make<AllWinsStep>();
  step.UpdateWinsList(Wins(1));
  step.PerformDelayAction(finished);
  // The error is caught and kept for TakeCaught, while the win is shown, stopped and reported as
  // usual.
  EXPECT_EQ(Diary(), "11/.");
  EXPECT_NE(TakeCaught().find("broken"), std::string::npos);

  auto& fleeting = stage.AddChild("Fleeting").Add<Lamp>();
  fleeting.isQuick = false;
  step.presentationElements = {&fleeting};
  step.PerformDelayAction(finished);
  EXPECT_EQ(Diary(), "1");
  fleeting.Owner().Destroy();
  Frames(2);
  // The destroyed lamp can no longer write that it is stopped, so only the report is left.
  EXPECT_EQ(Diary(), ".") << "nor does one that has gone";
}

}  // namespace Games::Shared

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/conditions/steps/ConditionalDelayController.h"
#include "games/core/conditions/steps/DelayedSetCondition.h"
#include "games/core/conditions/steps/RestartableDelayController.h"
#include "games/core/dash/slams/TouchSlammableDelayController.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/steps/StepTest.h"
#include "games/core/steps/sequences/ExhaustiveDelayController.h"

namespace Games::Shared {
namespace {

class SlammedSequencesTest : public StepTest {
 protected:
  // The steps one after another.
  template <class T>
  T& Sequence(const std::string& steps) {
    SceneObject& object = stage.AddChild("Sequence", false);
    T& sequence = object.Add<T>();
    for (const char step : steps) sequence.delayElements.push_back({&Step(step), true});
    object.SetActive(true);
    return sequence;
  }
};

}  // namespace

TEST_F(SlammedSequencesTest, EndAtOnceOrWithAFlourish) {
  auto& sequence = Sequence<SlammableDelayController>("AB");
  sequence.onSlamDelay = &Step('F');
  sequence.Slam();
  EXPECT_EQ(Diary(), "");
  sequence.PerformDelayAction(Done());
  sequence.Slam();
  EXPECT_EQ(Diary(), "AFA/B/.");

  sequence.waitForOnSlamDelay = true;
  sequence.PerformDelayAction(Done());
  sequence.Slam();
  EXPECT_EQ(Diary(), "AF");
  sequence.InterruptReset(false);
  sequence.PerformDelayAction(Done());
  Diary();
  Step('F').Finish();  // that of the run before
  EXPECT_EQ(Diary(), "");
  sequence.Slam();
  Step('F').Finish();
  EXPECT_EQ(Diary(), "FA/B/.");
}

TEST_F(SlammedSequencesTest, HoldTheirButton) {
  auto& button = stage.AddChild("Button").Add<Button>();
  button.SwitchOn(false);
  auto& sequence = Sequence<ButtonSlammableDelayController>("A");
  sequence.customButton = &button;
  sequence.PerformDelayAction(Done());
  EXPECT_TRUE(button.SwitchedOn());
  button.ButtonPressed("");
  EXPECT_FALSE(button.SwitchedOn());
  button.ButtonPressed("");
  EXPECT_EQ(Diary(), "AA/.");

  sequence.enableButtonOnDelayStart = false;
  sequence.PerformDelayAction(Done());
  EXPECT_FALSE(button.SwitchedOn());
  sequence.EnableSlam();
  EXPECT_TRUE(button.SwitchedOn());
  Step('A').Finish();
  EXPECT_FALSE(button.SwitchedOn());
}

TEST_F(SlammedSequencesTest, SlamWhatFollows) {
  auto& first = Sequence<LinkedSlammableDelayController>("A");
  auto& second = Sequence<LinkedSlammableDelayController>("B");
  first.futureDelaysToSlam = {&second};
  for (const char* expected : {"AA/.BB/.", "AA/.B/B"}) {
    first.PerformDelayAction(Done());
    first.Slam();
    if (expected == std::string("AA/.B/B")) second.InterruptReset(false);  // it will not be shown this time
    second.PerformDelayAction(Done());
    EXPECT_EQ(Diary(), expected);
  }
}

TEST_F(SlammedSequencesTest, AreTapped) {
  auto& sequence = Sequence<TouchAndButtonSlammableDelayController>("A");
  sequence.taps.inputCameras = {&stage.AddChild("Camera").Add<Camera>()};
  sequence.delayInputByFrame = true;
  const auto tap = [this] {
    Input::Press(0, {5, 5});
    Frames(1);
    Input::Release(0, {5, 5});
  };
  tap();
  Frames(2);
  sequence.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "A");
  tap();
  EXPECT_EQ(Diary(), "");
  Frames(1);
  EXPECT_EQ(Diary(), "A/.");
}

TEST_F(SlammedSequencesTest, StartOver) {
  auto& condition = stage.Add<SetableCondition>();
  auto& sequence = Sequence<RestartableDelayController>("A");
  sequence.restartCondition = &condition;
  sequence.PerformDelayAction(Done());
  condition.SetPasses(true);
  condition.SetPasses(false);
  Step('A').Finish();
  EXPECT_EQ(Diary(), "AA/AA/A.");
  sequence.InterruptReset(false);
  condition.SetPasses(true);
  EXPECT_EQ(Diary(), "A/");

  auto& older = Sequence<LegacyRestartableDelayController>("B");
  older.condition = &condition;
  older.PerformDelayAction(Done());
  Frames(3);  // it passes all the time
  EXPECT_EQ(Diary(), "BB/B");
  condition.SetPasses(false);
  Frames(1);
  condition.SetPasses(true);
  Frames(1);
  Step('B').Finish();
  Frames(3);
  EXPECT_EQ(Diary(), "B/B.");

  condition.SetPasses(false);
  SceneObject& object = stage.AddChild("Sequence", false);
  auto& back = object.Add<DelayedSetCondition>();
  back.condition = &condition;
  back.setInInterrupt = true;
  auto& settingBack = object.Add<RestartableDelayController>();
  settingBack.restartCondition = &condition;
  settingBack.delayElements = {{&Step('A'), true}, {&Step('C'), true}, {&back}};
  object.SetActive(true);
  settingBack.PerformDelayAction(Done());
  condition.SetPasses(true);
  Step('A').Finish();
  EXPECT_EQ(Diary(), "AA/C/AC") << "begun anew once, and C is waited for";
  Step('C').Finish();
  EXPECT_EQ(Diary(), ".");
}

TEST_F(SlammedSequencesTest, LeaveStepsOut) {
  auto& condition = Step('A').Owner().Add<SetableCondition>();
  auto& sequence = stage.Add<ConditionalDelayController>();
  sequence.delays = {{&Step('A'), true}, {&Step('B'), true}};
  sequence.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "B");
  condition.SetPasses(true);
  sequence.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "B/.A");
}

TEST_F(SlammedSequencesTest, PlayOneStepAtEachStart) {
  using enum ExhaustiveDelayController::ExceedBehavior;
  for (const auto& [behavior, expected] :
       {std::pair(RepeatLast, "a.b.b.b."), {Restart, "a.b.a.b."}, {SkipPlay, "a.b..."}}) {
    auto& steps = stage.AddChild("Steps").Add<ExhaustiveDelayController>();
    steps.exceedBahavior = behavior;
    steps.delays = {&Step('a'), &Step('b')};
    for (int i = 0; i < 4; ++i) steps.PerformDelayAction(Done());
    EXPECT_EQ(Diary(), expected);
  }
  auto& steps = stage.Add<ExhaustiveDelayController>();
  steps.delays = {&Step('A'), &Step('B')};
  steps.PerformDelayAction(Done());
  steps.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "AA/.B");
  steps.Cleanup();
  steps.allowSimultaneous = true;
  steps.PerformDelayAction(Done());
  steps.PerformDelayAction(Done());
  Step('A').Finish();
  EXPECT_EQ(Diary(), "B/AB.");
}

TEST_F(SlammedSequencesTest, EndWithTheReels) {
  auto& reels = stage.AddChild("Reels").Add<TestReels>();
  SceneObject& object = stage.AddChild("Sequence", false);
  auto& sequence = object.Add<ReelSlammableDelayController>();
  sequence.reelContainer = &reels;
  sequence.delayElements = {{&Step('A'), true}};
  object.SetActive(true);
  reels.AllReelsStopped();
  sequence.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "A") << "the last spin doesn't count";
  reels.AllReelsStopped();
  EXPECT_EQ(Diary(), "A/.");
}

// Before the reels spin. Once the outcome is there, the same button may stop them.
TEST_F(SlammedSequencesTest, LeaveTheButtonToTheReels) {
  auto& button = stage.AddChild("Button").Add<Button>();
  auto& outcome = stage.AddChild("Outcome").Add<SymbolWindowForwarder>();
  SceneObject& object = stage.AddChild("Sequence", false);
  auto& sequence = object.Add<PreSpinButtonSlammableDelay>();
  sequence.customButton = &button;
  sequence.symbolWindowForwarder = &outcome;
  sequence.delayElements = {{&Step('A'), true}};
  object.SetActive(true);
  for (const bool hasOutcome : {true, false}) {
    button.SwitchOn(false);
    sequence.PerformDelayAction(Done());
    EXPECT_TRUE(button.SwitchedOn());
    if (hasOutcome) outcome.SymbolWindowChanged({}, false);
    Step('A').Finish();
    EXPECT_EQ(button.SwitchedOn(), hasOutcome);
  }
}

}  // namespace Games::Shared

#include "StepTest.h"
#include "games/core/GameTest.h"
#include "games/core/dash/DelayedWithholdCoins.h"
#include "games/core/flow/features/DelayElementFeatureBase.h"
#include "games/core/media/steps/WaitSteps.h"
#include "games/core/steps/DelayedInterrupt.h"
#include "games/core/steps/NoWaitDelay.h"
#include "games/core/steps/TimedStep.h"
#include "games/core/steps/sequences/CycleDelayElement.h"
#include "games/core/steps/sequences/ParameterizedIndexDelay.h"

namespace Games::Shared {

namespace {

// What it shows is not there.
class StepThatFails : public TimedStep {
 protected:
  Routine DelayForTime() override {
    co_await Seconds(0.5);
    Ref<SceneObject>()->SetActive(true);
  }
};

// So is this one's, and it shows it at once.
class StepThatFailsAtOnce : public Step {
 protected:
  void Perform() override { Ref<SceneObject>()->SetActive(true); }
  void Rest() override { Ref<SceneObject>()->SetActive(false); }
};

class StepThatFailsInTheEnd : public Step {
 protected:
  void Perform() override { StartRoutine(Show()); }
  Routine Show() {
    co_await Seconds(0.5);
    Ref<SceneObject>()->SetActive(true);
  }
};

class HalfASecond : public Step {
 protected:
  void Perform() override { StartRoutine(Pass()); }
  void Rest() override {
    TestStep::diary += "/";
    StopRoutines();
  }
  Routine Pass() {
    co_await Seconds(0.5);
    Finish();
  }
};

}  // namespace

TEST_F(StepTest, PlaysAgainAfterAPause) {
  auto& cycle = stage.AddChild("Cycle").Add<CycleDelayElement>();
  cycle.elementToCycle = &Step('a');
  cycle.cycleDelayTime = 0.49f;
  const auto halfSecond = [&] {
    Frames(30);
    TestStep::diary += " ";
  };
  cycle.PerformDelayAction(Done());
  halfSecond();
  halfSecond();
  cycle.InterruptReset(true);
  halfSecond();
  cycle.delayBeforeInitialPlay = true;
  cycle.PerformDelayAction(Done());
  halfSecond();
  cycle.Owner().SetActive(false);
  halfSecond();
  EXPECT_EQ(Diary(), "a.a a a/ .a  ");
}

TEST_F(StepTest, IsOverWhenItFails) {
  IDelayElement& step = stage.AddChild("Broken").Add<StepThatFails>();
  IDelayElement& other = stage.AddChild("Other").Add<StepThatFailsInTheEnd>();
  for (IDelayElement* each : {&step, &step, &other, &other}) {
    each->PerformDelayAction(Done());
    Frames(20);
    EXPECT_EQ(Diary(), "");
    Frames(20);
    EXPECT_EQ(Diary(), ".");
  }
  stage.AddChild("Missing").Add<StepThatFailsAtOnce>().PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
  EXPECT_NE(TakeCaught().find("Missing reference"), std::string::npos);
}

TEST_F(StepTest, TakesNoTimeWhereNobodySeesIt) {
  auto& pause = stage.AddChild("Pause").Add<DelayedTime>();
  pause.delayTime = 0.5f;
  pause.PerformDelayAction(Done());
  Frames(20);
  pause.Owner().SetActive(false);
  Frames(60);
  EXPECT_EQ(Diary(), "") << "what a scene still had to show ends with the scene";
  pause.Owner().SetActive(true);
  pause.PerformDelayAction(Done());
  Frames(20);
  EXPECT_EQ(Diary(), "");
  Frames(20);
  EXPECT_EQ(Diary(), "..");
  pause.Owner().SetActive(false);
  pause.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
}

TEST_F(StepTest, IsOverAtOnceOnAHiddenObject) {
  auto& step = stage.AddChild("Hidden").Add<HalfASecond>();
  step.Owner().SetActive(false);
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), "/.");
  step.PerformDelayAction({&caller, [&](IDelayElement& ended) {
                             step.Owner().SetActive(true);
                             ended.PerformDelayAction(Done());
                           }});
  Frames(20);
  EXPECT_EQ(Diary(), "/") << "the end of one run is not that of the next";
  Frames(20);
  EXPECT_EQ(Diary(), "/.");
}

TEST_F(StepTest, InterruptsOthers) {
  Step('A').PerformDelayAction(Done());
  Step('B').PerformDelayAction(Done());
  auto& interrupt = stage.Add<DelayedInterrupt>();
  interrupt.targetObjects = {&Step('A'), {}, &Step('C')};
  interrupt.PerformDelayAction({});
  interrupt.targetObjects = {&Step('B')};
  interrupt.callDelayFinishedOnPerform = true;
  interrupt.PerformDelayAction({});
  EXPECT_EQ(Diary(), "ABA/C/B/.");
}

TEST_F(StepTest, PlaysTheStepOfThatNumber) {
  auto& steps = stage.Add<ParameterizedIndexDelay>();
  steps.delays = {&Step('A'), &Step('b')};
  for (const int index : {-1, 0, 0, 1, 2}) {
    TestStep::diary += " ";
    steps.SetParameter(index);
    steps.PerformDelayAction(Done());
  }
  EXPECT_EQ(Diary(), " . A A/.. b. .");
}

TEST_F(StepTest, MakesAFeature) {
  auto& feature = stage.Add<DelayElementFeatureBase>();
  feature.featureName = "Pick";
  feature.featureIntroFlow = &Step('i');
  feature.featureFlow = &Step('f');
  feature.powerHit.loadedFlow = &Step('l');
  feature.powerHit.controlFlow = &Step('c');
  feature.onFeatureComplete.Add({&caller, [](const std::string& name) { TestStep::diary += name + " "; }});
  feature.TransitionToFeature();
  feature.LoadOnPowerHit({});
  feature.RunOnPowerHit({});
  feature.performFlowAfterIntro = false;
  feature.TransitionToFeature();
  EXPECT_EQ(Diary(), "ifPick lcfPick iPick ");
}

class SmallStepsTest : public GameTest {};

TEST_F(SmallStepsTest, WithholdsWhatABonusHasWon) {
  auto& forwarder = stage.Add<GenericDataForwarder>();
  forwarder.dataPieces = {
      {.name = "Coins", .paths = {"Won"}, .type = DataType::Int, .use64Bit = true, .maintainOldData = true}};
  auto& withhold = stage.Add<DelayedWithholdCoins>();
  withhold.coinDataForwarder = &forwarder;
  withhold.coinDataName = "Coins";
  forwarder.ForwardData(ObjectData("", {LongData("Won", 5'000'000'000)}));
  withhold.PerformDelayAction({});
  EXPECT_EQ(Casino().withheldCoins, 5'000'000'000);
  withhold.coinDataForwarder = {};
  withhold.PerformDelayAction({});
  EXPECT_EQ(Casino().withheldCoins, 0);
}

TEST_F(StepTest, TellsAnotherANumberBeforeItStarts) {
  struct Wait : Step, virtual IParameterizedDelayElement<float> {
    void SetParameter(float seconds) override { TestStep::diary += std::to_string(std::lround(seconds)); }
    void Perform() override { Finish(); }
  };
  auto& step = stage.Add<DelayedSetFloatParameter>();
  step.parameterizedDelay = &stage.Add<Wait>();
  step.value = 3;
  step.PerformDelayAction(Done());
  step.value = 4;
  step.InterruptReset(false);
  EXPECT_EQ(Diary(), "3.4") << "also when its flow only passes over it";
}

}  // namespace Games::Shared

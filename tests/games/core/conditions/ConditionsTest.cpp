#include "foundation/viewports/AspectRatioController.h"
#include "games/core/conditions/ComparisonTypes.h"
#include "games/core/conditions/ConditionalGrouping.h"
#include "games/core/conditions/steps/ConditionalDelayElement.h"
#include "games/core/conditions/steps/DelayedSetCondition.h"
#include "games/core/conditions/steps/DelayedWaitForCondition.h"
#include "games/core/conditions/steps/PassFailConditionalDelayElement.h"
#include "games/core/conditions/steps/RunDelayByConditional.h"
#include "games/core/data/AllDataForwardedCondition.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

// Answers when asked, and never tells that it has changed.
class SilentCondition : public Component, public virtual IConditional {
 public:
  bool Passes() const override { return passes; }
  bool passes = false;
};

class ConditionsTest : public StepTest {
 protected:
  SetableCondition& Condition(const char* name, bool passes = false) {
    auto& condition = stage.AddChild(name).Add<SetableCondition>();
    condition.defaultValue = passes;
    return condition;
  }
  // Writes "+" and "-" when the condition changes.
  void WriteDown(IConditional& condition) {
    condition.ConditionChangedEvent.Add({&caller, [](bool passes) { TestStep::diary += passes ? "+" : "-"; }});
  }
};

}  // namespace

TEST_F(ConditionsTest, Compare) {
  using enum ComparisonTypes;
  using ComparisonTypeUtils::Compare;
  const auto all = [](auto a, auto b) {
    std::string passing;
    for (const auto type : {Equal, NotEqual, LessThan, GreaterThan, LessThanEqualTo, GreaterThanEqualTo}) {
      passing += Compare(type, a, b) ? '1' : '0';
    }
    return passing;
  };
  EXPECT_EQ(all(3, 4), "011010");
  EXPECT_EQ(all(4, 4), "100011");
  EXPECT_EQ(all(INT64_C(9007199254740993), INT64_C(9007199254740992)), "010101");
  EXPECT_EQ(all(0.1 + 0.2, 0.3), "100101");  // the same for Equal, but not in order
  EXPECT_EQ(all(0.0f, 0.0f), "100011");
  EXPECT_FALSE(Compare(ComparisonTypes(6), 4, 4));
}

TEST_F(ConditionsTest, AreGrouped) {
  using enum ConditionalGrouping::GroupingPassRequirement;
  const struct {
    ConditionalGrouping::GroupingPassRequirement requirement;
    std::vector<bool> members;
    bool passes;
  } cases[] = {{All, {}, true},
               {Any, {}, true},
               {None, {}, true},
               {All, {true, false}, false},
               {Any, {true, false}, true},
               {None, {true, false}, false},
               {All, {true, true}, true},
               {Any, {false, false}, false},
               {None, {false, false}, true}};
  for (const auto& [requirement, members, passes] : cases) {
    auto& group = stage.AddChild("Group").Add<ConditionalGrouping>();
    group.groupingPassRequirement = requirement;
    for (const bool member : members) group.conditions.push_back(&Condition("Member", member));
    EXPECT_EQ(group.Passes(), passes) << NameOf(requirement) << members.size();
  }
}

TEST_F(ConditionsTest, TellWhenTheyChange) {
  SetableCondition& free = Condition("Free");
  auto& silent = stage.Add<SilentCondition>();
  auto& group = stage.AddChild("Group", false).Add<ConditionalGrouping>();  // also when it was never active
  group.conditions = {&free, &silent};
  WriteDown(free);
  WriteDown(group);
  free.SetPasses(false);
  EXPECT_FALSE(group.Passes());
  free.SetPasses(true);
  silent.passes = true;
  EXPECT_EQ(Diary(), "+");
  EXPECT_TRUE(group.Passes());  // only now it notices
  free.Cleanup();
  EXPECT_EQ(Diary(), "+--");
}

TEST_F(ConditionsTest, AwaitReplies) {
  auto& condition = stage.Add<AllDataForwardedCondition>();
  condition.validCommands = {"machine/presentationComplete"};
  WriteDown(condition);
  for (const char* command : {"machine/spin", "machine/presentationComplete", "machine/spin"}) {
    condition.AllDataForwarded(command);
  }
  EXPECT_EQ(Diary(), "+");
}

TEST_F(ConditionsTest, LetAStepRun) {
  SetableCondition& condition = Condition("Condition");
  auto& step = stage.Add<ConditionalDelayElement>();
  step.condition = &condition;
  step.delayElement = &Step('A');
  step.checkConditionInInterrupt = true;
  step.PerformDelayAction(Done());
  step.InterruptReset(false);
  EXPECT_EQ(Diary(), ".");
  condition.SetPasses(true);
  step.PerformDelayAction(Done());
  step.InterruptReset(true);
  EXPECT_EQ(Diary(), "AA/.");
}

TEST_F(ConditionsTest, AreWaitedFor) {
  SetableCondition& condition = Condition("Condition");
  auto& wait = stage.Add<DelayedWaitForCondition>();
  wait.conditional = &condition;
  wait.PerformDelayAction(Done());
  wait.PerformDelayAction(Done());
  condition.ConditionChangedEvent(false);
  EXPECT_EQ(Diary(), "");
  condition.SetPasses(true);
  EXPECT_EQ(Diary(), "..");
  wait.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
  condition.SetPasses(false);
  wait.PerformDelayAction(Done());
  wait.InterruptReset(false);
  condition.SetPasses(true);
  EXPECT_EQ(Diary(), "");
}

TEST_F(ConditionsTest, ChooseBetweenSteps) {
  SetableCondition& condition = Condition("Condition");
  auto& branch = stage.Add<PassFailConditionalDelayElement>();
  branch.condition = &condition;
  branch.passFlow = &Step('P');
  branch.failFlow = &Step('F');
  branch.PerformDelayAction(Done());
  condition.SetPasses(true);  // too late for this run
  branch.InterruptReset(true);
  branch.InterruptReset(true);
  EXPECT_EQ(Diary(), "FF/.");
  branch.checkConditionInterrupt = true;
  branch.InterruptReset(true);
  branch.PerformDelayAction(Done());
  Step('P').Finish();
  EXPECT_EQ(Diary(), "P/P.");
}

TEST_F(ConditionsTest, StartStepsWhenTheyChange) {
  SetableCondition& condition = Condition("Condition");
  auto& runner = stage.Add<RunDelayByConditional>();
  runner.condition = &condition;
  runner.passDelay = &Step('P');
  runner.failDelay = &Step('F');
  Frames(1);
  auto& set = stage.Add<DelayedSetCondition>();
  set.condition = &condition;
  set.newValue = true;
  set.InterruptReset(false);
  set.PerformDelayAction(Done());
  set.newValue = false;
  set.setInInterrupt = true;
  set.InterruptReset(false);
  EXPECT_EQ(Diary(), "P.F");
}

// A player may turn the device back and forth faster than pictures glide.
TEST_F(ConditionsTest, KnowTheShapeOfTheScreen) {
  stage.Load(R"({ "components": [ { "Foundation.ScreenAspectRatioController": { "screenRatios": [
          { "screenAspectRatio": 1.78, "virtualObject": "Wide" }, { "screenAspectRatio": 0.6, "virtualObject": "Tall" } ] } } ],
      "children": [ { "name": "Shape", "copies": [ "Wide", "Tall" ], "rect": { "sizeDelta": [160, 90] },
                      "components": [ { "Games.Shared.ScreenAspectRatioCondition": { "rectTransform": ".", "transitionTime": 0.5 } } ] } ] })");
  auto& controller = *stage.Get<Foundation::ScreenAspectRatioController>();
  for (const glm::vec2 size : {glm::vec2(1920, 1080), {1080, 1920}, {1920, 1080}, {1080, 1920}}) {
    controller.UpdateRenderArea({{0, 0}, {1, 1}}, {.screenSize = size});
    Frames(6);
    EXPECT_EQ(stage.Child("Wide")->Get<IConditional>()->Passes(), size.x > size.y);
    EXPECT_EQ(stage.Child("Tall")->Get<IConditional>()->Passes(), size.x < size.y);
  }
}

}  // namespace Games::Shared

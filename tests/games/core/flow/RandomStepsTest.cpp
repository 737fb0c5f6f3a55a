#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/steps/RandomDelayElement.h"
#include "games/core/steps/LifecycleEventDelays.h"
#include "games/core/steps/NoWaitDelay.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

TEST_F(StepTest, ChoosesStepsByChance) {
  auto& random = stage.Add<RandomDelayElement>();
  random.availableDelays = {&Step('a'), &Step('b'), &Step('c')};
  random.PerformDelayAction({});
  std::string last = Diary();
  for (int i = 0; i < 20; ++i) {
    random.PerformDelayAction({});
    const std::string next = Diary();
    EXPECT_NE(next, last);
    last = next;
  }
  random.exhaustAllDelays = true;
  random.Cleanup();
  for (int i = 0; i < 3; ++i) {
    for (int start = 0; start < 3; ++start) random.PerformDelayAction({});
    std::string played = Diary();
    std::sort(played.begin(), played.end());
    EXPECT_EQ(played, "abc");
  }
  random.availableDelays = {&Step('a'), {}};
  for (int i = 0; i < 100; ++i) {
    random.Cleanup();
    random.PerformDelayAction({});
  }
  EXPECT_NEAR(double(Diary().size()), 50, 40) << "sometimes nothing, also at the first start";
}

TEST_F(StepTest, WeighsChances) {
  auto& never = stage.Add<SetableCondition>();
  SceneObject& object = stage.AddChild("Weighted", false);
  auto& random = object.Add<WeightedRandomDelayElement>();
  random.availableDelays = {{{}, &Step('b'), 3}, {{}, &Step('a'), 1}, {&never, &Step('c'), 100}};
  object.SetActive(true);
  for (int i = 0; i < 400; ++i) random.PerformDelayAction({});
  const std::string played = Diary();
  EXPECT_NEAR(double(std::count(played.begin(), played.end(), 'b')), 300, 60);
  EXPECT_EQ(played.find('c'), played.npos);

  // A resumed feature looks the same.
  random.powerhitRng = &stage.Add<PowerhitRNG>();
  random.powerhitRng->SetSeed(Integration::IntData("", 7));
  for (int i = 0; i < 9; ++i) random.PerformDelayAction({});
  const std::string repeated = Diary();
  EXPECT_EQ(repeated, std::string(9, repeated.front()));

  for (auto& element : random.availableDelays) element.condition = &never;
  random.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
}

TEST_F(StepTest, StartsStepsThatNobodyWaitsFor) {
  auto& noWait = stage.Add<NoWaitDelay>();
  noWait.delay = &Step('A');
  noWait.PerformDelayAction(Done());
  noWait.InterruptReset(true);
  EXPECT_EQ(Diary(), "A.A/");

  SceneObject& object = stage.AddChild("Object", false);
  auto& life = object.Add<LifecycleEventDelays>();
  life.onAwakeDelay = &Step('W');
  life.onStartDelay = &Step('S');
  life.onEnableDelay = &Step('E');
  life.onDisableDelay = &Step('D');
  object.SetActive(true);
  Frames(1);
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(Diary(), "WESDE");

  SceneObject& lamp = stage.AddChild("Lamp", false);
  auto& activated = lamp.Add<ObjectActivatedControlledDelay>();
  auto& sequence = lamp.AddChild("Flicker").Add<DelayController>();  // it comes into being last
  activated.delayControllerToActivate = &sequence;
  sequence.delayElements = {{&Step('F'), true}};
  for (int visit = 0; visit < 2; ++visit) {
    lamp.SetActive(true);
    Frames(1);
    lamp.SetActive(false);
    EXPECT_EQ(Diary(), "FF/");
  }
}

}  // namespace Games::Shared

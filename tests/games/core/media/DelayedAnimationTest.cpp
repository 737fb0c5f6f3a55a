#include "WorldTest.h"
#include "games/core/media/animation/DelayedAnimation.h"

namespace Games::Shared {

namespace {

constexpr const char* rise = R"({ "length": 2, "tracks": { ".": { "position.y": [ [0, 0], [2, 100] ] } } })";
constexpr const char* swing =
    R"({ "loops": true, "length": 2, "tracks": { ".": { "position.y": [ [0, 0], [2, 100] ] } } })";

struct StepCase {
  const char* name;
  float playbackSpeed;
  float seconds;  // until it is finished
  float height;   // of the object then
  bool waits = true;
  DelayedAnimationBase::PlayType playType = DelayedAnimationBase::PlayType::Normal;
  const char* clip = "Rise";
};
void PrintTo(const StepCase& step, std::ostream* out) { *out << step.name; }

// A step with a clip of two seconds in which its object rises by 100.
class DelayedAnimationTest : public WorldTest, public testing::WithParamInterface<StepCase> {
 protected:
  DelayedAnimationTest() {
    step.animationComponent = &object.Add<ClipPlayer>();
    step.animationClip = clips.Get<Clip>(GetParam().clip);
    step.playbackSpeed = GetParam().playbackSpeed;
    step.waitForAnimationEnd = GetParam().waits;
    step.playType = GetParam().playType;
  }

  const Bundle clips{"clips", {{"Rise.clip.json", rise}, {"Swing.clip.json", swing}}};
  SceneObject& object = stage.AddChild("Curtain");
  DelayedAnimation& step = object.Add<DelayedAnimation>();
  Object caller;
  int finished = 0;
  const DelayCallback count{&caller, [this](IDelayElement&) { ++finished; }};
};

}  // namespace

TEST_P(DelayedAnimationTest, FinishesInItsPose) {
  step.PerformDelayAction(count);
  int frames = 0;
  for (; finished == 0 && frames < 100; ++frames) Frames(1, 0.1f);
  EXPECT_NEAR(static_cast<float>(frames) / 10, GetParam().seconds, 0.11f);
  EXPECT_NEAR(object.localPosition.y, GetParam().height, 0.01f);
  Frames(30, 0.1f);
  EXPECT_EQ(finished, 1);
  step.PerformDelayAction(count);
  step.InterruptReset(false);
  EXPECT_EQ(finished, GetParam().seconds > 0 ? 1 : 2);
}

using Type = DelayedAnimationBase::PlayType;
INSTANTIATE_TEST_SUITE_P(Steps, DelayedAnimationTest,
                         testing::Values(StepCase{"Normal", 1, 2, 100}, StepCase{"Fast", 2, 1, 100},
                                         StepCase{"Backwards", -1, 2, 0}, StepCase{"Still", 0, 0, 100},
                                         StepCase{"WithoutWaiting", 1, 0, 0, false},
                                         StepCase{"FirstFrame", 1, 0, 0, true, Type::FirstFrame},
                                         StepCase{"LastFrame", 1, 0, 100, true, Type::LastFrame},
                                         StepCase{"Looping", 1, 0, 0, true, Type::Normal, "Swing"}),
                         [](const auto& info) { return info.param.name; });

}  // namespace Games::Shared

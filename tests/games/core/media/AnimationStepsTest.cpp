/*
 * Plays animation steps against real clips and checks where the objects end up and how often the
 * callbacks come. Three clips that move an object upwards at different speeds let the height tell
 * which clip ran and for how long. Tests start a step with the shared callback, pass time in
 * frames of a fixed length, and compare the height and the counter. Where a component must find
 * its settings on waking, its object is created inactive and activated after they are filled in.
 */
#include "WorldTest.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/animation/AnimationPlayers.h"
#include "games/core/media/animation/AnimatorEvents.h"
#include "games/core/media/animation/ClipSteps.h"
#include "games/core/media/animation/DelayedAnimationVariants.h"
#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/media/animation/SkeletonSteps.h"
#include "games/core/wins/DelayedWinAnimation.h"

namespace Games::Shared {

namespace {

// An object that rises by 100 in a second, by 300 in three, and goes round and round.
class AnimationStepsTest : public WorldTest {
 protected:
  SceneObject& AddCurtain(const char* name) {
    SceneObject& curtain = stage.AddChild(name);
    auto& player = curtain.Add<ClipPlayer>();
    for (const char* clip : {"Short", "Long", "Round"}) player.Add(clips.Get<Clip>(clip));
    return curtain;
  }
  float Height() const { return curtain.localPosition.y; }
  // Lets a second pass and says which clip has moved the curtain.
  std::string Played(IDelayElement& step) {
    // No clip ever gives a height of -1, so finding it again means that nothing has played.
    curtain.localPosition.y = -1;
    step.PerformDelayAction(count);
    Frames(4, 0.25f);
    const float height = Height();
    // After one second Short stands at 100, Long at 150 / 3 = 50 and Round at 1000 / 4 = 250, so
    // the two limits tell them apart.
    return height == -1 ? "nothing" : height > 150 ? "Round" : height < 99 ? "Long" : "Short";
  }

  // Declared before curtain, because AddCurtain() takes its clips from here while the members are
  // being initialized. For the same reason player follows curtain, and caller comes before the
  // callbacks that point to it.
  const Bundle clips{
      "clips",
      {{"Short.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0], [1, 100] ] } } })"},
       {"Long.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0], [3, 150] ] } } })"},
       {"Round.clip.json", R"({ "loops": true, "tracks": { ".": { "position.y": [ [0, 0], [4, 1000] ] } } })"},
       {"Wheel.animator.json",
        R"({ "parameters": [ { "name": "Speed", "value": 1 } ],
                            "states": [ { "name": "Idle" }, { "name": "Turn", "clip": "Short" } ] })"}}};
  SceneObject& curtain = AddCurtain("Curtain");
  ClipPlayer& player = *curtain.Get<ClipPlayer>();
  Object caller;
  int finished = 0;
  const DelayCallback count{&caller, [this](IDelayElement&) { ++finished; }};
  const Event<> countCalls{&caller, [this] { ++finished; }};
};

}  // namespace

TEST_F(AnimationStepsTest, PlaysClipsTogetherAndLeavesThemAtTheirEnds) {
  auto& step = stage.Add<DelayedAnimations>();
  SceneObject& other = AddCurtain("Other");
  step.AddAnimationToPlay(&player, clips.Get<Clip>("Short"));
  step.AddAnimationToPlay(other.Get<ClipPlayer>(), clips.Get<Clip>("Long"));
  step.PerformDelayAction(count);
  // Short ends after one second and Long after three. At 2.8 seconds the step is still waiting for
  // the longer one, and at 3.2 it has called back once for both.
  Frames(28, 0.1f);
  EXPECT_EQ(finished, 0);
  Frames(4, 0.1f);
  EXPECT_EQ(finished, 1);
  step.PerformDelayAction(count);
  Frames(3, 0.1f);
  // Interrupting after 0.3 seconds puts both objects at the ends of their clips. With false the
  // callback is dropped, so the counter stays at 1.
  step.InterruptReset(false);
  EXPECT_EQ(Height(), 100);
  EXPECT_EQ(other.localPosition.y, 150);
  EXPECT_EQ(finished, 1);
}

TEST_F(AnimationStepsTest, EndsThoughItsObjectHasGone) {
  SceneObject& coin = AddCurtain("Coin");
  auto& step = stage.Add<DelayedAnimation>();
  step.animationComponent = coin.Get<ClipPlayer>();
  step.animationClip = clips.Get<Clip>("Short");
  step.PerformDelayAction(count);
  Frames(3, 0.1f);
  coin.Destroy();
  Frames(12, 0.1f);
  EXPECT_EQ(finished, 1);
  // With the object gone there is nothing to wait for, so the step calls back at once, without a
  // frame. It also reports an error, which is taken below.
  step.PerformDelayAction(count);
  EXPECT_EQ(finished, 2);
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(AnimationStepsTest, FreezesAClipAndEndsOne) {
  const auto clip = clips.Get<Clip>("Long");
  SceneObject& scene = stage.AddChild("Scene", false);
  auto& frozen = scene.Add<DelayedPauseAnimation>();
  frozen.componentToPause = &player;
  frozen.clipToPause = clip;
  auto& ended = scene.Add<DelayedAnimationTerminator>();
  ended.animationComponent = &player;
  ended.animationClip = clip;
  scene.SetActive(true);

  player.State("Long")->speed = 2;
  player.Play("Long");
  Frames(5, 0.1f);
  frozen.PerformDelayAction(count);
  // Freezing twice calls back twice, but the second call must not take the frozen speed for the
  // original one, or Cleanup() could not bring back the 2.
  frozen.PerformDelayAction(count);
  const float height = Height();
  Frames(5, 0.1f);
  EXPECT_EQ(Height(), height);
  frozen.Cleanup();
  EXPECT_EQ(player.State("Long")->speed, 2);
  Frames(1, 0.1f);
  EXPECT_GT(Height(), height);
  ended.PerformDelayAction(count);
  EXPECT_EQ(Height(), 150);
  // The clip was ended above, so ending it again must leave the object where it has been put, at 7
  // and not at 150, and still call back.
  curtain.localPosition.y = 7;
  ended.PerformDelayAction(count);
  EXPECT_EQ(Height(), 7);
  EXPECT_EQ(finished, 4);
}

TEST_F(AnimationStepsTest, CallsBackWhenAClipIsOver) {
  auto& names = stage.Add<AnimationPlayer>();
  names.animationComponent = &player;
  names.Play("Long", countCalls);
  // Takes the place of Long, whose callback never comes: in 4.9 seconds the counter reaches 1, and
  // the height is the end of Short.
  names.Play("Short", countCalls);
  Frames(9, 0.1f);
  EXPECT_EQ(finished, 0);
  Frames(40, 0.1f);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(Height(), 100);

  SceneObject& panel = AddCurtain("Panel");
  panel.SetActive(false);
  auto& roles = stage.Add<AnimationHandler>();
  roles.animationComponent = panel.Get<ClipPlayer>();
  roles.intro = clips.Get<Clip>("Short");
  roles.loop = clips.Get<Clip>("Round");
  // The result is the length of the clip in seconds, and 0 when there is no clip, as for the outro
  // below.
  EXPECT_EQ(roles.PlayClip(AnimationClips::Intro, countCalls), 1);
  roles.PlayClip(AnimationClips::Loop, countCalls);
  roles.PlayClip(AnimationClips::Loop, countCalls);
  // Of the three calls above only two are answered in these 4.5 seconds, which is longer than one
  // round of 4.
  Frames(45, 0.1f);
  EXPECT_EQ(finished, 3);
  // A missing clip is logged, but its callback still comes at once, so a caller that waits for it
  // is not stuck.
  EXPECT_EQ(roles.PlayClip(AnimationClips::Outro, countCalls), 0);
  EXPECT_EQ(finished, 4);
  EXPECT_NE(TakeLog().find("Looking for type \"Outro\" but the asset was null"), std::string::npos);
  roles.Cleanup();
}

TEST_F(AnimationStepsTest, ChoosesItsClipEachTime) {
  SceneObject& scene = stage.AddChild("Scene", false);
  auto& wins = scene.Add<WinsForwarder>();
  auto& sequence = scene.Add<DelayedAnimationSequential>();
  sequence.animationComponent = &player;
  // The empty entry is skipped and the list starts over after its end, which gives Short, Long,
  // Short.
  sequence.sequentialAnimationClips = {clips.Get<Clip>("Short"), nullptr, clips.Get<Clip>("Long")};
  auto& win = scene.Add<DelayedWinAnimation>();
  win.animationComponent = &player;
  win.animationClip = clips.Get<Clip>("Short");
  win.outroClip = clips.Get<Clip>("Long");
  win.winsForwarder = &wins;
  win.winType = WinType::ScatterWin;
  win.winName = "Gold";
  scene.SetActive(true);

  std::string played;
  for (int i = 0; i < 3; ++i) {
    played += Played(sequence) + " ";
    sequence.InterruptReset(false);
  }
  EXPECT_EQ(played, "Short Long Short ");

  // Forwards one win and plays the step three times. Type and name must both match, so "Silver"
  // moves nothing. For "Gold" the first call plays the clip, the second the outro, and the third
  // has nothing left to play.
  const auto spin = [&](const char* name) {
    auto data = MakeCounted<IWinData>();
    data->WinType = WinType::ScatterWin;
    data->WinName = name;
    wins.ForwardWins({data});
    std::string played;
    for (int i = 0; i < 3; ++i) {
      played += Played(win) + " ";
      win.InterruptReset(false);
    }
    return played;
  };
  EXPECT_EQ(spin("Silver"), "nothing nothing nothing ");
  EXPECT_EQ(spin("Gold"), "Short Long nothing ");
}

TEST_F(AnimationStepsTest, MovesInStepWithOthers) {
  SceneObject& other = AddCurtain("Other");
  const auto add = [&](SceneObject& object) -> DelayedSyncedAnimation& {
    SceneObject& scene = stage.AddChild("Step", false);
    auto& step = scene.Add<DelayedSyncedAnimation>();
    step.animationComponent = object.Get<ClipPlayer>();
    step.animationClip = clips.Get<Clip>("Round");
    step.syncSameClips = true;
    scene.SetActive(true);
    return step;
  };
  DelayedSyncedAnimation &first = add(curtain), &second = add(other);
  first.PerformDelayAction(count);
  // The first curtain is 0.7 seconds ahead when the second begins. One frame later both are near
  // 0.8 * 250 = 200. Without syncing, the second would have risen by no more than one frame, about
  // 25.
  Frames(7, 0.1f);
  second.PerformDelayAction(count);
  Frames(1, 0.1f);
  EXPECT_GT(Height(), 150);
  EXPECT_NEAR(other.localPosition.y, Height(), 0.01f);
}

TEST_F(AnimationStepsTest, FliesStraightInAnArcAndInAGroup) {
  SceneObject& chip = stage.AddChild("Chip");
  chip.Add<SpriteRenderer>();
  SceneObject& scene = stage.AddChild("Scene");
  auto& arc = scene.Add<ProgramaticArcAnimation>();
  arc.objectToAnimate = &chip;
  arc.duration = 1;
  arc.fade = {1, 0};
  arc.AnimationFinished.Add(countCalls);
  arc.Initialize({0, 0, 0}, {10, 0, 0});
  arc.Play();
  Frames(4, 0.1f);
  // The tolerance allows for one frame of 0.1 seconds, in which the chip moves by 1. Without a
  // middle point the path is straight and the height stays 0.
  EXPECT_NEAR(chip.localPosition.x, 5, 1.1f);
  EXPECT_EQ(chip.localPosition.y, 0);
  Frames(8, 0.1f);
  EXPECT_EQ(chip.localPosition.x, 10);
  EXPECT_EQ(chip.Get<SpriteRenderer>()->color.a, 0);
  EXPECT_EQ(finished, 1);

  arc.MidPoint = glm::vec3(5, 5, 0);
  arc.Play();
  float highest = 0;
  for (int i = 0; i < 12; ++i) {
    Frames(1, 0.1f);
    highest = std::max(highest, chip.localPosition.y);
  }
  // The middle point pulls the curve but is not on it. On a quadratic curve from 0 to 0, the
  // height halfway is 2 * 0.5 * 0.5 * 5 = 2.5.
  EXPECT_NEAR(highest, 2.5f, 0.1f);

  auto& step = scene.Add<DelayedProgramaticAnimation>();
  step.programaticAnimation = &arc;
  step.endPosition = &stage.AddChild("Meter");
  step.endPosition->localPosition = {0, 40, 0};
  finished = 0;
  step.PerformDelayAction(count);
  Frames(3, 0.1f);
  // With true the step calls back although it is cut short, and the chip is put at its goal
  // instead of being left on the way.
  step.InterruptReset(true);
  EXPECT_EQ(chip.localPosition, glm::vec3(0, 40, 0));
  EXPECT_EQ(finished, 2);  // the step, and the flight that it has stopped

  SceneObject& second = stage.AddChild("Second");
  auto& straight = second.Add<ProgramaticAnimation>();
  straight.objectToAnimate = &chip;
  straight.duration = 3;
  arc.MidPoint.reset();
  auto& group = scene.Add<ProgramaticAnimationGroup>();
  // The flights follow one another and share the path by their durations. Of 4 seconds the first
  // takes one, so after about a second the chip is near 25. Side by side, the 3 second flight
  // would have brought it to about 37 by then.
  group.animationGroup = {{&arc}, {&straight}};
  group.Initialize({0, 0, 0}, {0, 100, 0});
  group.Play();
  Frames(11, 0.1f);
  EXPECT_NEAR(chip.localPosition.y, 25, 6);
  Frames(32, 0.1f);
  EXPECT_EQ(chip.localPosition.y, 100);
  EXPECT_FALSE(group.IsAnimating());
}

// Two wilds are thrown with one flight, the second as the first arrives.
TEST_F(AnimationStepsTest, FliesAtItsOwnPaceWhenItIsPlayedAgainAtItsEnd) {
  struct Thrower : Component {
    void Begin() { StartRoutine(Throw()); }
    Routine Throw() {
      co_await Seconds(1);
      flight->Play();
    }
    Ref<ProgramaticAnimation> flight;
  };
  SceneObject& wild = stage.AddChild("Wild");
  auto& flight = stage.Add<ProgramaticAnimation>();
  auto& thrower = stage.Add<Thrower>();
  thrower.flight = &flight;
  flight.objectToAnimate = &wild;
  flight.duration = 1;
  flight.Initialize({0, 0, 0}, {10, 0, 0});
  thrower.Begin();
  flight.Play();
  // One second for the first flight and half a second for the second, so the object is halfway
  // again.
  Frames(15, 0.1f);
  EXPECT_NEAR(wild.localPosition.x, 5, 1.1f);
}

TEST_F(AnimationStepsTest, WaitsForAStateOfAnAnimator) {
  SceneObject& wheel = stage.AddChild("Wheel", false);
  auto& animator = wheel.Add<Animator>();
  animator.SetController(clips.Get<AnimatorController>("Wheel"));
  wheel.Add<StateEnterEventBehaviour>();
  auto& reset = wheel.Add<ResetAnimatorBehaviour>();
  reset.stateName = "Turn";
  reset.resetScaleAndRotation = true;
  reset.parametersToReset = {"Speed", "Unknown"};
  wheel.SetActive(true);

  // Waits for the state to be entered. Both calls below are kept, so entering "Turn" answers two
  // callbacks, while "Idle" answers none. Each is used up by that, and the second Play("Turn")
  // adds nothing.
  auto turning =
      AnimatorEventController::SelectStateEvent(wheel, NameHash("Turn"), StateMachineBehaviourEvent::StateEnter);
  turning.PerformDelayAction(count);
  turning.PerformDelayAction(count);
  animator.Play("Idle");
  EXPECT_EQ(finished, 0);
  animator.Play("Turn");
  animator.Play("Turn");
  EXPECT_EQ(finished, 2);
  turning.PerformDelayAction(count);
  // Withdraws the waiting callback, so playing "Turn" again leaves the counter at 2.
  turning.InterruptReset(false);
  animator.Play("Turn");
  EXPECT_EQ(finished, 2);

  wheel.localScale = glm::vec3(3);
  animator.Set("Speed", 5);
  // Leaving "Turn" sets the scale back to 1 and "Speed" to the value in the controller, 1. The
  // unknown parameter must not keep the others from being reset.
  animator.Play("Idle");
  EXPECT_EQ(wheel.localScale, glm::vec3(1));
  EXPECT_EQ(animator.Get("Speed"), 1);
}

TEST_F(AnimationStepsTest, PlaysFigures) {
  SceneObject& figure = stage.AddChild("Figure", false);
  auto& skeleton = figure.Add<Skeleton>();
  skeleton.animations = {clips.Get<Clip>("Short")};
  auto& step = figure.Add<DelayedPlaySkeletonCanvasAnimation>();
  step.skeletonAnimation = &skeleton;
  step.animationStateToPlay = "Short";
  figure.SetActive(true);
  // Returns the tenths of a second until the callback and the height at that time, or -1 if none
  // came within 4 seconds. The counter is looked at before the first frame, so 0 means that the
  // step called back at once.
  const auto play = [&](float speed, DelayedAnimationBase::PlayType type) {
    step.playbackSpeed = speed;
    step.playType = type;
    finished = 0;
    step.PerformDelayAction(count);
    for (int tenths = 0; tenths < 40; ++tenths, Frames(1, 0.1f)) {
      if (finished) return std::pair(tenths, figure.localPosition.y);
    }
    return std::pair(-1, figure.localPosition.y);
  };
  using enum DelayedAnimationBase::PlayType;
  EXPECT_NEAR(play(1, Normal).first, 10, 1);
  EXPECT_EQ(figure.localPosition.y, 100);
  // At speed -2 the clip runs backwards in half its time, 5 tenths, and ends at its beginning,
  // height 0.
  EXPECT_NEAR(play(-2, Normal).first, 5, 1);
  EXPECT_EQ(figure.localPosition.y, 0);
  EXPECT_EQ(play(1, LastFrame), std::pair(0, 100.0f));
  EXPECT_EQ(play(1, FirstFrame), std::pair(0, 0.0f));
  skeleton.loop = true;
  // A looping figure has no end to wait for, so the step calls back at once and the animation goes
  // on until Cleanup().
  EXPECT_EQ(play(1, Normal).first, 0);
  EXPECT_TRUE(skeleton.Current(0));
  step.Cleanup();
  EXPECT_FALSE(skeleton.Current(0));
}

TEST_F(AnimationStepsTest, BeginsAgainUntilItIsStopped) {
  auto& step = stage.Add<DelayedLoopAnimation>();
  step.animationComponent = &player;
  step.animationClip = clips.Get<Clip>("Short");
  step.delayBeforeRepeat = 0.5f;
  step.PerformDelayAction(count);
  // One turn takes 1.5 seconds, a clip of 1 and a pause of 0.5. At 1.2 it rests at the top, and at
  // 2.0 it is half a second into the second turn, near 50.
  Frames(12, 0.1f);
  EXPECT_NEAR(Height(), 100, 1) << "it rests";
  Frames(8, 0.1f);
  EXPECT_NEAR(Height(), 45, 15) << "it is on its way again";
  Frames(100, 0.1f);
  EXPECT_EQ(finished, 0);
  // The loop never calls back by itself, even after 12 seconds. Interrupting with true does it
  // once and leaves the object at the top, and 0.8 seconds later no new turn has begun.
  step.InterruptReset(true);
  EXPECT_EQ(finished, 1);
  Frames(8, 0.1f);
  EXPECT_NEAR(Height(), 100, 1);
}

}  // namespace Games::Shared

#include "WorldTest.h"

namespace {

class AnimatorTest : public WorldTest {
 protected:
  AnimatorTest() { animator.SetController(bundle.Get<AnimatorController>("Wheel")); }
  static std::string NameOf(const Animator::StateInfo& state) {
    for (const char* name : {"Idle", "Start", "Turn", "Stop", "Lost"}) {
      if (state.name == name) return name;
    }
    return "";
  }
  // The state and how much of it is over, in tenths.
  std::string Now() const {
    const Animator::StateInfo state = animator.CurrentState();
    return NameOf(state) + std::to_string(std::lround(state.normalizedTime * 10));
  }

  const Bundle bundle{
      "wheel",
      {{"Wheel.animator.json",
        R"({ "parameters": [ { "name": "Speed", "value": 1 }, { "name": "stop" }, { "name": "Go", "isTrigger": true } ],
                             "states": [ { "name": "Idle" },
                                         { "name": "Start", "clip": "Once", "transitions": [ { "to": "Turn", "exitTime": 1 } ] },
                                         { "name": "Turn", "clip": "Round", "speedParameter": "Speed", "transitions": [
                                             { "to": "Stop", "exitTime": 1, "conditions": [ { "parameter": "stop", "is": "Greater", "value": 2 } ] } ] },
                                         { "name": "Stop", "clip": "Once" } ],
                             "transitions": [ { "to": "Start", "conditions": [ { "parameter": "Go" } ] } ] })"},
       {"Once.clip.json", R"({ "length": 1, "tracks": { ".": { "position.x": [ [0, 0], [1, 10] ] } } })"},
       {"Round.clip.json", R"({ "length": 1, "loops": true })"}}};
  Animator& animator = stage.Add<Animator>();
};

// Makes something in the middle of a frame, as a view does that hears of an event.
class Maker : public Component {
 public:
  std::function<void(SceneObject& made)> make;

 protected:
  void LateUpdate() override {
    if (make) std::exchange(make, nullptr)(Owner().AddChild("Made"));
  }
};

}  // namespace

TEST_F(AnimatorTest, GoesThroughItsStates) {
  EXPECT_EQ(Now(), "Idle10");
  Frames(3, 0.5f);
  animator.Set("Go", true);
  Frames(1, 0.5f);
  EXPECT_EQ(Now(), "Start0");
  EXPECT_FALSE(animator.Get("Go"));
  Frames(2, 0.5f);
  EXPECT_EQ(Now(), "Turn0");
  Frames(5, 0.5f);
  EXPECT_EQ(Now(), "Turn25");
  animator.Set("stop", 3);
  animator.Set("Speed", 0.8f);
  Frames(1, 0.5f);
  EXPECT_EQ(Now(), "Turn29");  // the round goes to its end
  Frames(1, 0.5f);
  EXPECT_EQ(Now(), "Stop0");
  Frames(5, 0.5f);
  EXPECT_EQ(Now(), "Stop10");
  animator.Play("Lost");
  EXPECT_EQ(Now(), "Stop10");
}

TEST_F(AnimatorTest, ShowsAPoseAtOnceAndForgetsItWhenSwitchedOff) {
  animator.Play("Stop", 0.4f);
  animator.Evaluate();
  EXPECT_EQ(stage.localPosition.x, 4);
  animator.speed = 0;
  Frames(2, 0.5f);
  EXPECT_EQ(Now(), "Stop4");
  animator.SwitchOn(false);
  EXPECT_EQ(Now(), "Stop4");
  animator.SwitchOn(true);
  animator.Set("stop", 3);
  stage.SetActive(false);
  animator.Play("Stop");
  EXPECT_EQ(Now(), "Idle10");
  EXPECT_EQ(animator.Get("stop"), 0);
}

TEST_F(AnimatorTest, TellsWhichStatesItEntersAndLeavesFromTheFirstOn) {
  std::string diary;
  const auto write = [&](const char* what) {
    return Event<Animator&, const Animator::StateInfo&>{
        &stage, [&diary, what](Animator&, const Animator::StateInfo& state) { diary += what + NameOf(state); }};
  };
  animator.StateEntered.Add(write(" +"));
  animator.StateExited.Add(write(" -"));
  animator.Set("Speed", 2);
  EXPECT_EQ(Now(), "Idle10");
  EXPECT_EQ(diary, "");
  Frames(2);
  animator.Play("Turn");
  EXPECT_EQ(diary, " +Idle -Idle +Turn");
  stage.SetActive(false);
  stage.SetActive(true);
  animator.Play("Stop");
  Frames(1);
  EXPECT_EQ(diary, " +Idle -Idle +Turn +Stop") << "it was never idle this time";
}

TEST_F(AnimatorTest, WhatAppearsDuringAFrameIsDrawnAsItsClipBegins) {
  const std::function<void(SceneObject&)> ways[] = {[&](SceneObject& made) {
                                                      auto& states = made.Add<Animator>();
                                                      states.SetController(bundle.Get<AnimatorController>("Wheel"));
                                                      states.Play("Stop");
                                                    },
                                                    [&](SceneObject& made) {
                                                      auto& clips = made.Add<ClipPlayer>();
                                                      clips.Add(bundle.Get<Clip>("Once"));
                                                      clips.Play("Once");
                                                    }};
  for (const auto& way : ways) {
    SceneObject* seen = nullptr;
    stage.Add<Maker>().make = [&](SceneObject& made) {
      seen = &made;
      made.localPosition.x = 7;
      way(made);
    };
    Frames(1);
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->localPosition.x, 0);
  }
}

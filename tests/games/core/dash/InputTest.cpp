#include "engine/input/Collider2D.h"
#include "engine/input/Input.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/ButtonSkinner.h"
#include "games/core/dash/cabinet/DashSteps.h"
#include "games/core/dash/slams/InputSteps.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

namespace {

class InputTest : public PlayedGame {
 protected:
  InputTest() { Open(); }

  TestStep& Step(const std::string& name) { return stage.AddChild(name).Add<TestStep>(); }
  DelayCallback Done() {
    return {&stage, [](IDelayElement&) { TestStep::diary += "."; }};
  }
};

}  // namespace

TEST_F(InputTest, ASlamPutsAnotherStepInPlace) {
  auto& spinButton = stage.Add<CabinetSlamInputDetector>();
  auto& allowed = stage.Add<SetableCondition>();
  auto& step = stage.Add<PreInterruptSlammableDelayElement>();
  step.slamInputDetector = &spinButton;
  step.initializeInputCondition = &allowed;
  step.enableInputOnInitializeCondition = true;
  step.slamDelayPreInterrupt = &Step("Flash");
  step.delayElement = &Step("Long");
  TestStep& end = Step("End");
  step.slamDelayElement = &end;
  step.PerformDelayAction(Done());
  Cabinet().SlamSpinEvent();
  EXPECT_EQ(Diary(), "Long") << "not yet";
  allowed.SetPasses(true);
  Cabinet().SlamSpinEvent();
  Cabinet().SlamSpinEvent();
  EXPECT_EQ(Diary(), "FlashLong/End") << "once";
  end.Finish();
  EXPECT_EQ(Diary(), ".");
  step.PerformDelayAction(Done());
  step.InterruptReset(false);
  Cabinet().SlamSpinEvent();
  EXPECT_EQ(Diary(), "LongLong/");
}

TEST_F(InputTest, ButtonsArePressedOrHeld) {
  auto& button = stage.AddChild("Pick").Add<Button>();
  const auto write = [this](const char* what) {
    return Event<const std::string&>(&stage,
                                     [what](const std::string& action) { TestStep::diary += what + action + " "; });
  };
  button.ButtonPressed.Add(write("pressed "));
  button.ButtonLongPressed.Add(write("held "));
  button.ButtonLongPressEnded.Add(
      {&stage, [](const std::string&, bool full) { TestStep::diary += full ? "full " : "short "; }});
  button.HandleMouseDown();
  EXPECT_EQ(Diary(), "pressed Pick ");
  button.HandleMouseUp();
  button.eventOnMouseUp = true;
  button.HandleMouseDown();
  Frames(30);
  button.HandleMouseUp();
  EXPECT_EQ(Diary(), "pressed Pick short ");
  button.HandleMouseDown();
  Frames(90);
  button.HandleMouseUp();
  EXPECT_EQ(Diary(), "full held Pick ");
  button.HandleMouseDown();
  button.Owner().SetActive(false);
  EXPECT_EQ(Diary(), "short ");
}

TEST_F(InputTest, ButtonsShowHowTheyStand) {
  Sprite pictures[4];
  SceneObject& object = stage.AddChild("Button", false);
  auto& renderer = object.Add<SpriteRenderer>();
  auto& button = object.Add<Button>();
  auto& skinner = object.Add<ButtonSkinner>();
  skinner.ownSkin = {"", &pictures[0], &pictures[1], &pictures[2], {}};
  skinner.skins = {{"Gold", &pictures[3], {}, {}, {}}};
  object.SetActive(true);
  const auto shown = [&] {
    for (int i = 0; i < 4; ++i) {
      if (renderer.sprite == Ref<Sprite>(&pictures[i])) return i;
    }
    return -1;
  };
  EXPECT_EQ(shown(), 0);
  skinner.HandleMouseDown();
  EXPECT_EQ(shown(), 2);
  skinner.HandleMouseUp();
  button.SwitchOn(false);
  EXPECT_EQ(shown(), 1);
  auto& step = stage.Add<DelayedAllowDisabledButtonSkin>();
  step.buttonSkinner = &skinner;
  step.allowDisplayingDisabled = false;
  step.PerformDelayAction({});
  EXPECT_EQ(shown(), 0);
  skinner.SwapSkin("Gold");
  skinner.HandleMouseDown();
  EXPECT_EQ(shown(), 3) << "it has no other picture";
  skinner.HandleMouseUp();
  skinner.SwapSkin("Silver");
  EXPECT_EQ(shown(), 0);
}

TEST_F(InputTest, FlowsWaitForThePlayer) {
  auto& button = stage.AddChild("Start").Add<Button>();
  button.SwitchOn(false);
  auto& wait = stage.Add<DelayedWaitForInput>();
  wait.targetButton = &button;
  wait.PerformDelayAction(Done());
  button.HandleMouseDown();
  EXPECT_EQ(Diary(), ".");
  EXPECT_FALSE(button.SwitchedOn());
  wait.maxWaitTime = 1;
  wait.PerformDelayAction(Done());
  Frames(50);
  EXPECT_EQ(Diary(), "");
  Frames(20);
  EXPECT_EQ(Diary(), ".");
}

// A detector that comes with another scene is brought to where its stand-in is.
TEST_F(InputTest, ButtonsOfOtherScenesCount) {
  auto& standIn = stage.Add<StaticInputDetector>();
  standIn.detectorName = "Skip";
  auto& all = stage.AddChild("All", false).Add<MultiSlamInputDetector>();
  all.slamInputDetectors = {&standIn, {}};
  all.Owner().SetActive(true);
  auto& wait = stage.Add<DelayedWaitForInputDetector>();
  wait.inputDetector = &all;
  wait.PerformDelayAction(Done());

  SceneObject& other = stage.AddChild("Skip", false);
  auto& button = other.Add<Button>();
  auto& detector = other.Add<ButtonSlamInputDetector>();
  detector.applicableButtons = {&button};
  other.Add<StaticObject>();
  button.SwitchOn(false);
  other.SetActive(true);
  EXPECT_TRUE(button.SwitchedOn());
  button.HandleMouseDown();
  EXPECT_EQ(Diary(), ".");
  EXPECT_FALSE(button.SwitchedOn()) << "it is as it was";
}

TEST_F(InputTest, ButtonsShowThatTheyAreHeld) {
  const Bundle clips("clips", {{"Ring.clip.json", R"({ "tracks": { ".": { "position.x": [ [0, 0], [1, 60] ] } } })"}});
  Sprite up, down;
  SceneObject& object = stage.AddChild("Button", false);
  auto& picture = object.Add<Image>();
  auto& button = object.Add<Button>();
  auto& skinner = object.Add<CanvasButtonSkinner>();
  skinner.ownSkin = {"", &up, {}, &down, {}};
  SceneObject& ring = stage.AddChild("Ring", false);
  auto& animator = object.Add<ButtonLongPressAnimator>();
  animator.buttonAnimation = &ring.Add<ClipPlayer>();
  animator.longPressAnimation = clips.Get<Clip>("Ring");
  object.SetActive(true);
  Frames(1);
  button.ButtonLongPressed.Add({&stage, [](const std::string&) { TestStep::diary += "held"; }});
  skinner.OnPointerDown({});
  EXPECT_EQ(picture.sprite, Ref<Sprite>(&down));
  button.eventOnMouseUp = true;
  button.HandleMouseDown();
  Frames(30);
  EXPECT_TRUE(ring.Active());
  EXPECT_NEAR(ring.localPosition.x, 30, 3);
  skinner.OnPointerUp({});
  button.HandleMouseUp();
  EXPECT_EQ(picture.sprite, Ref<Sprite>(&up));
  EXPECT_FALSE(ring.Active());
  EXPECT_EQ(ring.localPosition.x, 0);
}

// A tap counts where one of the cameras looks, and not on a button that lies there.
TEST_F(InputTest, TapsCountExceptOnButtons) {
  SceneObject& eye = stage.AddChild("Eye", false);
  eye.Add<Camera>();
  eye.Add<StaticObject>();
  eye.SetActive(true);
  auto& taps = stage.AddChild("Taps").Add<StaticObjectTouchScreenInputDetector>();
  taps.staticCameraNames = {"Eye"};
  taps.SlamInputReceived.Add({&stage, [] { TestStep::diary += "tap "; }});
  SceneObject& button = stage.AddChild("Button");
  button.Add<BoxCollider2D>().size = {100, 100};
  button.Add<SlamInputBlocker>();
  const auto tap = [&](glm::vec2 place) {
    Input::Press(0, Screen::Size() / 2.0f + place);
    Frames(1);
    Input::Release(0, Screen::Size() / 2.0f + place);
    Frames(1);
    return Diary();
  };
  auto& enable = stage.Add<DelayedEnableSlamInputDetector>();
  enable.slamInputDetector = &taps;
  enable.enable = true;
  taps.Initialize();
  EXPECT_EQ(tap({200, 0}), "") << "not yet";
  enable.InterruptReset(false);
  EXPECT_EQ(tap({200, 0}), "tap ");
  EXPECT_EQ(tap({20, 0}), "");
  enable.enable = enable.performInterrupt = false;
  enable.InterruptReset(false);
  EXPECT_EQ(tap({200, 0}), "tap ");
  enable.PerformDelayAction(Done());
  EXPECT_EQ(tap({200, 0}), ".");
}

}  // namespace Games::Shared

#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/ButtonSkinner.h"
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
  skinner.AllowDisplayingDisabled(false);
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

}  // namespace Games::Shared

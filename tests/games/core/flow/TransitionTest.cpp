#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/scenes/ReelSceneController.h"
#include "games/core/flow/statics/StaticObjectConditions.h"
#include "games/core/flow/statics/StaticObjectDelay.h"
#include "games/core/flow/transitions/StartTransitionDelay.h"
#include "games/core/flow/transitions/TransitionScene.h"
#include "games/core/summary/SummaryScreenController.h"
#include "games/core/summary/TotalWinSummary.h"

namespace Games::Shared {

namespace {

// The flows between two scenes, and when the scenes are swapped.
class TransitionElementTest : public StepTest {
 protected:
  void Perform(ITransitionElement& element) {
    element.Perform({&caller, [] { TestStep::diary += "swap "; }}, {&caller, [] { TestStep::diary += "over "; }});
  }
};

}  // namespace

TEST_F(TransitionElementTest, SwapsTheScenesOnceAndBeforeItsEnd) {
  auto& element = stage.AddChild("Way").Add<SingleFlowTransitionElement>();
  const struct {
    char step;
    float timeBeforeSceneSwap;
    const char* first;
    const char* afterTwoSeconds;
    const char* atTheEnd;
  } cases[] = {{'A', 0, "Aswap ", "", "over "},
               {'A', 1.5f, "A", "swap ", "over "},
               {'A', 9, "A", "", "swap over "},
               {'a', 0, "aswap over ", "", ""}};
  for (const auto& each : cases) {
    element.transitionDelay = &Step(each.step);
    element.timeBeforeSceneSwap = each.timeBeforeSceneSwap;
    Perform(element);
    EXPECT_EQ(Diary(), each.first);
    Frames(4, 0.5f);
    EXPECT_EQ(Diary(), each.afterTwoSeconds);
    Step(each.step).Finish();
    Frames(1, 10);
    EXPECT_EQ(Diary(), each.atTheEnd);
  }
  auto& twoFlows = stage.AddChild("Ways").Add<MultiFlowTransitionElement>();
  twoFlows.preSceneSwapDelay = &Step('B');
  twoFlows.postSceneSwapDelay = &Step('C');
  Perform(twoFlows);
  Step('B').Finish();
  Step('C').Finish();
  EXPECT_EQ(Diary(), "Bswap Cover ");
}

namespace {

class GameWithTransitionScene : public PlayedGame {
 protected:
  GameWithTransitionScene() : PlayedGame(true) {}
};

}  // namespace

TEST_F(GameWithTransitionScene, CoversTheWayToTheNextSceneAndWaitsForTheWayBack) {
  Open();
  auto& way = stage.AddChild("Way").Add<SingleFlowTransitionElement>();
  way.fromScene = "BaseGame";
  way.toScene = "FreeGames";
  auto& curtain = stage.AddChild("curtain ").Add<TestStep>();
  way.transitionDelay = &curtain;
  way.timeBeforeSceneSwap = 1;
  auto& scene = stage.AddChild("Transitions").Add<TransitionScene>();
  scene.panelLocation = TransitionScene::PanelLocations::None;
  scene.transitionElements = {&way};
  Game().transitionController->AddTransitionSettings(&scene);

  auto& leave = Scenes::Instance().Find("BaseGame")->AddChild("Leave").Add<StartTransitionDelay>();
  leave.waitForReturnTransition = true;
  bool isBack = false;
  leave.PerformDelayAction({&stage, [&](IDelayElement&) { isBack = true; }});
  EXPECT_TRUE(std::exchange(isBack, false)) << "nobody comes back who has not left";
  Answer("FreeGames");
  Diary();
  leave.PerformDelayAction({&stage, [&](IDelayElement&) { isBack = true; }});
  Flow("outro ").Finish();
  EXPECT_EQ(Diary(), "outro curtain ");
  EXPECT_EQ(Shown(), "BaseGame");
  Frames(2, 1);
  EXPECT_EQ(Shown(), "FreeGames Sky");
  curtain.Finish();
  Flow("intro ", "FreeGames").Finish();
  EXPECT_TRUE(Game().SceneHasControl());
  EXPECT_FALSE(isBack);

  Play();
  Answer("Base");
  Reels("FreeGames").Stop();
  Flow("outro ", "FreeGames").Finish();
  Flow("intro ").Finish();
  EXPECT_EQ(Shown(), "BaseGame");
  EXPECT_TRUE(isBack);
  Diary();
}

// A bonus may be over for the server before its scene has quite come in.
TEST_F(GameWithTransitionScene, LeavesAnEarlyEndedFeatureInTheUsualWay) {
  Open();
  Answer("FreeGames");
  Game().TransitionToNextLocation();
  Flow("outro ").Finish();
  Answer("Base", "FreeGames");
  Flow("intro ", "FreeGames").Finish();
  Diary();
  Game().TransitionToNextLocation();
  EXPECT_EQ(Diary(), "outro ");
  EXPECT_EQ(Shown(), "FreeGames Sky");
}

// Who stops a wheel at once is through with it while its scene still comes in.
TEST_F(GameWithTransitionScene, GoesOnFromAFeatureOnceThePlayerHasArrived) {
  Open();
  Answer("FreeGames");
  Game().TransitionToNextLocation();
  Flow("outro ").Finish();
  Answer("Base", "FreeGames");
  Game().TransitionToNextLocation();
  Frames(2);
  EXPECT_EQ(Shown(), "FreeGames Sky");
  Flow("intro ", "FreeGames").Finish();
  Frames(2);
  Flow("outro ", "FreeGames").Finish();
  Flow("intro ").Finish();
  EXPECT_EQ(Shown(), "BaseGame");
  EXPECT_TRUE(Game().AllowGameExit());
  Diary();
}

// The balance waits with what the free games win, until the player has seen it.
TEST_F(GameWithTransitionScene, LeavesTheWordToTheSceneInFrontOfTheOldOne) {
  struct Balance : TestCasino {
    void EnableCoinMeterRollup(bool enable) override { counts = enable; }
    bool counts = true;
  };
  ICasinoManager::Use<Balance>();
  Open();
  Game().loadedScenesManager->additionalScenesByGame.push_back({"FreeGames", "BaseGame"});
  Scenes::Instance().Find("FreeGames")->Child("FreeGames")->Get<ReelSceneController>()->disableCoinMeterRollup = true;
  Answer("FreeGames");
  Game().TransitionToNextLocation();
  Flow("outro ").Finish();
  EXPECT_EQ(Shown(), "BaseGame FreeGames Sky");
  EXPECT_FALSE(dynamic_cast<Balance&>(Casino()).counts);
  Diary();
}

TEST_F(StepTest, AWayMayNeedToKnowTheMachine) {
  auto& scene = stage.Add<TransitionSceneWithData>();
  scene.OnSceneInitialized.Add({&caller, [](auto&) { TestStep::diary += "ready "; }});
  scene.AllDataForwarded("machine/spin");
  EXPECT_EQ(Diary(), "");
  scene.AllDataForwarded("machine/info");
  EXPECT_EQ(Diary(), "ready ");
}

// What scenes know of each other's objects

TEST_F(StepTest, ScenesFollowWhatOthersMakeKnown) {
  struct Lamp : ConditionalBase {};
  auto& mirror = stage.AddChild("Mirror").Add<StaticObjectCondition>();
  mirror.conditionName = "Lamp";
  auto& isActive = stage.AddChild("IsActive").Add<SceneObjectActiveConditional>();
  isActive.staticObjectName = "Lamp";
  auto& isThere = stage.AddChild("IsThere").Add<StaticSceneObjectActiveConditional>();
  isThere.sceneObjectName = "Lamp";
  auto& step = stage.AddChild("Step").Add<StaticObjectDelay>();
  step.staticDelayName = "A";
  Frames(1);
  EXPECT_FALSE(mirror.Passes() || isActive.Passes() || isThere.Passes());
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");

  for (int visit = 0; visit < 2; ++visit) {  // the other scene goes and comes back
    SceneObject& object = stage.AddChild("Lamp");
    auto& lamp = object.Add<Lamp>();
    object.Add<ObjectEnabledChanged>();
    object.Add<StaticObject>();
    EXPECT_FALSE(mirror.Passes());
    EXPECT_TRUE(isActive.Passes() && isThere.Passes());
    lamp.SetPasses(true);
    EXPECT_TRUE(mirror.Passes());
    bool told = true;
    isActive.ConditionChangedEvent.Add({&object, [&](bool passes) { told = passes; }});
    object.SetActive(false);
    EXPECT_FALSE(told || isActive.Passes() || isThere.Passes());
    object.Destroy();
    Frames(1);
    EXPECT_FALSE(mirror.Passes());
  }

  Step('A').Owner().Add<StaticObject>();
  step.PerformDelayAction(Done());
  Step('A').Finish();
  step.PerformDelayAction(Done());
  step.InterruptReset(false);
  step.InterruptReset(false);
  EXPECT_EQ(Diary(), "A.AA/");
}

TEST_F(StepTest, SummariesSayWhatABonusHasPaid) {
  auto& summary = stage.AddChild("Summary").Add<GenericSummaryScreenController>();
  auto& text = stage.AddChild("Text").Add<Label>();
  summary.totalWinText = &text;
  summary.dataName = "Total";
  summary.creditWinnerMono = &Step('A');
  summary.bonusCompleteMono = &Step('B');
  summary.PerformDelayAction(Done());
  EXPECT_EQ(text.text, "0");
  Step('B').Finish();
  EXPECT_EQ(Diary(), "BB/.");
  summary.bonusCompleteMono = {};
  summary.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "nothing says that it was nothing";
  summary.bonusCompleteMono = &Step('B');
  ForwarderData data;
  data.AddData("Total", std::int64_t(1234567));
  summary.UpdateData(data);
  summary.UpdateData({});
  summary.PerformDelayAction(Done());
  EXPECT_EQ(text.text, "1,234,567");
  summary.InterruptReset(false);
  EXPECT_EQ(Diary(), "AA/");
}

TEST_F(StepTest, OneScreenSaysWhatABonusHasPaidOrThatItWasNothing) {
  auto& summary = stage.AddChild("Summary").Add<TotalWinSummary>();
  SceneObject &won = stage.AddChild("Won"), &nothing = stage.AddChild("Nothing");
  summary.sharedFlow = &Step('A');
  summary.defaultSummaryObject = &won;
  summary.noWinSummaryObject = &nothing;
  summary.summaryAmountTextAreas = {&won.Add<Label>()};
  summary.PerformDelayAction(Done());
  summary.PerformDelayAction(Done());
  EXPECT_TRUE(nothing.Active() && !won.Active());
  Step('A').Finish();
  EXPECT_EQ(Diary(), "A..");
  ForwarderData data;
  data.AddData("TotalWin", std::int64_t(1234567));
  summary.UpdateData(data);
  summary.PerformDelayAction({});
  EXPECT_TRUE(won.Active() && !nothing.Active());
  EXPECT_EQ(summary.summaryAmountTextAreas[0]->text, "1,234,567");
}

// The bonus comes later than the canvas, and from another scene.
TEST_F(StepTest, ACanvasIsSeenThroughTheCameraOfWhatIsShown) {
  stage.Load(R"({ "children": [
      { "name": "Canvas", "components": [ { "Engine.Canvas": {} } ] },
      { "name": "Base", "components": [ { "Engine.Camera": {} }, { "Games.Shared.ObjectEnabledChanged": {} } ] },
      { "name": "Switch", "components": [ { "Games.Shared.CanvasCameraController": { "canvasObject": "../Canvas", "CameraObjects": [
          { "conditional": "../Base", "cameraToUse": "../Base" }, { "staticConditional": "Bonus", "staticCameraToUse": "Bonus" } ] } } ] } ] })");
  SceneObject& base = *stage.Child("Base");
  const auto camera = [&] { return stage.Child("Canvas")->Get<Canvas>()->camera->Owner().name; };
  EXPECT_EQ(camera(), "Base");
  SceneObject& bonus = stage.AddChild("Bonus", false);
  bonus.Load(
      R"({ "components": [ { "Engine.Camera": {} }, { "Games.Shared.ObjectEnabledChanged": {} }, { "Games.Shared.StaticObject": {} } ] })");
  base.SetActive(false);
  bonus.SetActive(true);
  EXPECT_EQ(camera(), "Bonus");
  base.SetActive(true);
  EXPECT_EQ(camera(), "Base") << "the first one in the list";
  base.SetActive(false);
  EXPECT_EQ(camera(), "Base") << "until another one appears";
}

}  // namespace Games::Shared

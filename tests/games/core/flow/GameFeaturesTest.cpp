/*
 * Tests features that open from a reel scene, mostly on scenes put together by hand. Each flow is
 * a TestStep that writes its name into a static diary shared with the listeners, so one string
 * shows the order of everything. A small letter finishes at once, while a capital waits until the
 * test calls Finish, which leaves room to look at the scene in between. Calling
 * PostSpinDelayFinished directly stands for the end of a spin; the feature or the win cycle
 * follows from there.
 */
#include "PlayedGame.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/conditions/CabinetConditions.h"
#include "games/core/flow/conditions/ReelConditions.h"
#include "games/core/flow/features/CrossSceneFeature.h"
#include "games/core/flow/features/FeatureOnSpinSceneController.h"
#include "games/core/flow/scenes/ReelsceneControllerWithFeatures.h"

namespace Games::Shared {
namespace {

// A feature that is over as soon as its way in has been shown.
class ShortFeature : public FeatureBase {
 public:
  // Control is just the flag here, so the tests can see whether it was handed on.
  void TakeControl(const std::vector<GameControlReason>&) override { hasControl = true; }
  void ReleaseControl(GameControlReason) override { hasControl = false; }

 protected:
  // Goes straight to the way out, so finishing the intro carries the feature through to its outro
  // or its end within the same call.
  void OnTransitionInComplete(IDelayElement&) override { TransitionOut(); }
};

// Makes the end-of-spin hook callable from the tests, which then need no turning reels to reach
// it.
class SceneWithFeature : public FeatureOnSpinSceneController {
 public:
  using FeatureOnSpinSceneController::PostSpinDelayFinished;
};

class SceneWithFeatures : public ReelsceneControllerWithFeatures {
 public:
  using ReelsceneControllerWithFeatures::PostSpinDelayFinished;
};

class GameFeaturesTest : public PlayedGame {
 protected:
  // A step of that name. One with a small letter finishes at once.
  TestStep& Step(const char* name) {
    // The step becomes a child of the stage under its own name, so a test can fetch it later with
    // stage.Child("O") and finish it.
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = std::islower(name[0]);
    return step;
  }
  void WriteDown(IFeature& feature) {
    // The handler notes the name the feature reports on completion, in brackets to tell it from a
    // step. The diary is static, so nothing needs to be captured.
    feature.onFeatureComplete.Add({&writer, [](const std::string& name) { TestStep::diary += "(" + name + ")"; }});
  }

  Object writer;
};

}  // namespace

TEST_F(GameFeaturesTest, MayLiveInAnotherScene) {
  auto& feature = stage.AddChild("Wheel").Add<ShortFeature>();
  feature.featureName = "Wheel";
  feature.introFlow = &Step("i");
  feature.outroFlow = &Step("O");
  auto& standIn = stage.Add<CrossSceneFeature>();
  standIn.featureName = "Bonus.Wheel";
  standIn.staticObjectName = "Other";
  WriteDown(standIn);
  standIn.TransitionToFeature();  // not there yet
  EXPECT_EQ(Diary(), "");
  StaticObjectManager::AddObject(feature.Owner(), "Wheel");
  for (int i = 0; i < 2; ++i) {
    standIn.TakeControl({});
    EXPECT_TRUE(feature.HasControl());
    standIn.TransitionToFeature();
    stage.Child("O")->Get<TestStep>()->Finish();
    EXPECT_EQ(Diary(), "iO(Wheel)");
  }
}

TEST_F(GameFeaturesTest, OpenOnTheReels) {
  Open();
  // Kept inactive while its parts are connected, so that the scene wakes with its feature,
  // conditions and flows in place.
  SceneObject& object = stage.AddChild("Scene", false);
  auto& scene = object.Add<SceneWithFeature>();
  auto& opens = stage.Add<SetableCondition>();
  auto& feature = object.Add<ShortFeature>();
  feature.introFlow = &Step("I");
  scene.feature = &feature;
  scene.featureInitiatedCondition = &opens;
  scene.winCycleFlow = &Step("W");
  scene.AllPlayElementsFinished.Add({&writer, [] { TestStep::diary += "!"; }});
  object.SetActive(true);
  scene.PostSpinDelayFinished(NoDelay::Instance());
  // The condition doesn't pass yet, so the play ends ("!") and the win cycle starts. Once it
  // passes, the intro comes alone, and both are put off until the feature is over.
  EXPECT_EQ(Diary(), "!W");
  opens.SetPasses(true);
  scene.PostSpinDelayFinished(NoDelay::Instance());
  EXPECT_EQ(Diary(), "I");
  scene.inFeatureCondition = &opens;
  EXPECT_FALSE(scene.PerformPlay());
  stage.Child("I")->Get<TestStep>()->Finish();
  EXPECT_EQ(Diary(), "!W");
  scene.sceneName = "BaseGame";
  scene.featureName = "Base";
  scene.featureNameForwarder = Game().featureNameForwarder;
  // With its names set, the scene can tell whether it is about to be left. If the next place is
  // Base, the wins follow the end of the play; if it is FreeGames, the play ends without them.
  for (const auto& [next, diary] : {std::pair("Base", "!W"), {"FreeGames", "!"}}) {
    Answer(next);
    // Drops whatever the answer has written, so the comparison begins with the feature's end.
    Diary();
    feature.onFeatureComplete("");
    EXPECT_EQ(Diary(), diary);
  }
}

// The spin that has opened a feature is over with it.
TEST_F(GameFeaturesTest, LeaveTheDashToThePlayerWhenTheyAreOver) {
  Open();
  SceneObject& object = stage.AddChild("Scene", false);
  auto& scene = object.Add<SceneWithFeature>();
  auto& reels = object.Add<TestReels>();
  auto& opens = stage.Add<SetableCondition>();
  scene.reelController = &reels;
  // This feature gets no flows, so nothing in the test has to finish it after the reels stop.
  scene.feature = &object.Add<ShortFeature>();
  scene.featureInitiatedCondition = &opens;
  object.SetActive(true);
  opens.SetPasses(true);
  ASSERT_TRUE(scene.PerformPlay());
  reels.Stop();
  scene.TakeControl({});  // a popup has closed
  EXPECT_NE(Cabinet().dash, "disabled");
}

TEST_F(GameFeaturesTest, TakeTurnsWithTheReels) {
  Open();
  SceneObject& object = stage.AddChild("Scene", false);
  auto& locations = object.Add<FeatureNameDataForwarder>();
  auto& features = object.Add<FeatureController>();
  auto& pick = object.Add<ShortFeature>();
  pick.featureName = "Pick";
  pick.introFlow = &Step("I");
  features.featureNameDataForwarder = &locations;
  features.features = {&pick};
  auto& scene = object.Add<SceneWithFeatures>();
  scene.featureController = &features;
  scene.featureCompleteFlows = {{"Pick", &Step("c")}};
  // This step would write "other", which appears in none of the diaries expected below.
  scene.doNotUse = &Step("other");
  scene.winCycleFlow = &Step("W");
  scene.AllPlayElementsFinished.Add({&writer, [] { TestStep::diary += "!"; }});
  auto& complete = object.Add<FeatureCompleteDelay>();
  complete.featureController = &features;
  // Writes "all" when the features are done, so its place in the diary shows that it comes after
  // the win cycle.
  complete.featureCompleteDelay = &Step("all");
  object.SetActive(true);
  Frames(1);
  Diary();
  scene.PostSpinDelayFinished(NoDelay::Instance());
  EXPECT_EQ(Diary(), "!W");
  EXPECT_TRUE(scene.AllowGameExit());
  // The third name is the one that comes next. With "Pick" there, the same hook that led to "!W"
  // before now opens the feature. Unlike the single-feature scene above, this one ends the play
  // first: "!I".
  locations.DataReceived({"Base", "Base", "Pick"});
  scene.PostSpinDelayFinished(NoDelay::Instance());
  EXPECT_EQ(Diary(), "!I");
  EXPECT_FALSE(scene.PerformPlay()) << "the spin button has no part in it";
  EXPECT_FALSE(scene.AllowGameExit());
  // Sets the way back before the intro is finished, since finishing it ends the feature. Then "c"
  // for Pick, the end of the play, the wins and "all" follow in one go.
  locations.DataReceived({"Base", "Pick", "Base"});
  stage.Child("I")->Get<TestStep>()->Finish();
  EXPECT_EQ(Diary(), "c!Wall");
  // The same spin has also won a wheel, which comes first, in a scene of its own.
  locations.DataReceived({"Base", "Wheel", "Pick"});
  // No spin ends here, so there is no "!". Arriving by a transition with Pick still to come is
  // enough to open it.
  scene.TakeControl({GameControlReason::Transition});
  EXPECT_EQ(Diary(), "I");
}

TEST_F(GameFeaturesTest, AskReelsAndControl) {
  Open();
  auto& control = stage.Add<GameHasControlCondition>();
  EXPECT_TRUE(control.Passes());
  auto& state = stage.Add<ReelContainerStateCondition>();
  state.reelContainer = &Reels();
  // The reels are in one of these two states but not both. HasAny therefore passes, Has fails, and
  // invertResult turns that failure into a pass.
  state.stateToCompare = {ReelState::Stopped, ReelState::PreparedForSpin};
  state.comparisionType = ReelContainerStateCondition::ReelStateComparisionType::HasAny;
  EXPECT_TRUE(state.Passes());
  state.comparisionType = ReelContainerStateCondition::ReelStateComparisionType::Has;
  EXPECT_FALSE(state.Passes());
  state.invertResult = true;
  EXPECT_TRUE(state.Passes());
  EXPECT_EQ(NameOf(ReelState::PreparedForSpin), "PreparedForSpin");
}

}  // namespace Games::Shared

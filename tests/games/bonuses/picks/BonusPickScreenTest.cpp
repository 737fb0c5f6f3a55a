#include "FromJson.h"
#include "games/bonuses/picks/BonusPickScreenSceneController.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {
namespace {

class BonusPickScreenTest : public PlayedGame {
 protected:
  // A step of that name. One with a small letter finishes at once.
  TestStep& Step(const char* name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    step.finishesAtOnce = std::islower(name[0]);
    return step;
  }

  Object writer;
};

}  // namespace

TEST_F(BonusPickScreenTest, ShowsWhatWasBehindThePick) {
  Open();
  SceneObject& object = stage.AddChild("Pick", false);
  auto& scene = object.Add<BonusPickScreenSceneController>();
  scene.sceneName = "Base";
  scene.featureNameDataForwarder = Scenes::Instance().Find("BaseGame")->Child("Game")->Get<FeatureNameDataForwarder>();
  scene.pickDataForwarder = &stage.Add<BonusPickScreenDataForwarder>();
  auto& slam = stage.Add<TexturedDashButtonController>();
  scene.slamButton = &slam;
  for (const char* name : {"Left", "Right"}) {
    auto& button = stage.AddChild(name).Add<Button>();
    auto& pick = scene.pickButtons.emplace_back();
    pick.pick = name;
    pick.button = &button;
    pick.winTexts = {&button.Owner().Add<Label>()};
  }
  auto& left = scene.pickButtons[0];
  auto& right = scene.pickButtons[1];
  right.buttonPressedDelay = &Step("P");
  right.dataReceivedDelay = &Step("R");
  right.transitionOutDelay = &Step("o");
  scene.AllPlayElementsFinished.Add({&writer, [] { TestStep::diary += "!"; }});
  object.SetActive(true);
  Frames(1);
  right.button->HandleMouseDown();  // still on the way in
  scene.PerformSceneIntro({}, {});
  scene.TakeControl({});
  EXPECT_EQ(Server().TakeRequests(), "");

  // A refused pick may be tried again.
  right.button->HandleMouseDown();
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");
  right.button->HandleMouseDown();
  EXPECT_EQ(Diary(), "P");
  Server().ServerErrorEvent(FromJson(R"({"command":"machine/spin"})"));
  EXPECT_EQ(Diary(), "P/");
  right.button->HandleMouseDown();
  EXPECT_EQ(Server().TakeRequests(), "machine/spin");

  // The reply waits for the press to be shown, unless the player doesn't.
  Answer("Base");
  scene.pickDataForwarder->ForwardData(FromJson(R"({"v":[1500,0]})")["v"]);
  scene.AllDataForwarded("machine/spin");
  EXPECT_EQ(left.winTexts[0]->text, "1,500");
  EXPECT_EQ(right.winTexts[0]->text, "");
  EXPECT_EQ(Diary(), "P");
  stage.Child("P")->Get<TestStep>()->Finish();
  EXPECT_EQ(Diary(), "R");
  slam.ButtonPressed();
  EXPECT_EQ(Diary(), "R/!");

  // What is shown on the way out is skipped, too.
  scene.PerformSceneOutro({}, {});
  auto& skipped = stage.Add<BonusPickScreenSlammableDelay>();
  skipped.delay = &Step("S");
  skipped.PerformDelayAction({&writer, [](IDelayElement&) { TestStep::diary += "."; }});
  EXPECT_EQ(Diary(), "oSS/.");
}

}  // namespace Games::Shared

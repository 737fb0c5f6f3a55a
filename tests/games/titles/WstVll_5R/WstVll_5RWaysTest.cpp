#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/titles/WstVll_5R/WistoTransitionScene.h"

namespace Games::WstVll_5R {
namespace {

using namespace Shared;

// Somebody who may tap on the screen.
struct Finger : Component, public virtual ISlamInputDetector {
  void Initialize() override {}
  void Cleanup() override { enabled = false; }
  void Enable(bool enable) override { enabled = enable; }
  bool enabled = false;
};

// Reels leave upwards in half a second, and come from below in another. The view takes two seconds to the mountain.
class WstVll_5RWaysTest : public PlayedGame {
 protected:
  WstVll_5RWaysTest() : PlayedGame(true) {}

  void SetUp() override {
    Open();
    for (const char* name : {"Land", "BaseGameReels", "FreeGamesReels"}) {
      SceneObject& object = stage.AddChild(name);
      for (const char* clip : {"Stay", "Leave", "Come", "Away", "Travel", "Mountain"}) {
        object.Ensure<ClipPlayer>().Add(clips.Get<Clip>(clip));
      }
      StaticObjectManager::AddObject(object, name);
    }
    land = stage.Child("Land")->Get<ClipPlayer>();
    scene = &stage.AddChild("Landscape").Add<WistoTransitionScene>();
    scene->backgroundAnimationPlayer = land;
    wide = &stage.AddChild("Wide").Add<SetableCondition>();
    scene->wideConditions = {wide.Get()};
    wide->SetPasses(true);
    finger = &stage.AddChild("Finger").Add<Finger>();
    auto& hurry = stage.AddChild("Hurry", false).Add<MultiSlamInputDetector>();
    hurry.slamInputDetectors = {finger};
    hurry.Owner().SetActive(true);
    scene->inputDetector = &hurry;
    AddScene("Base", "BaseGame");
    AddScene("FreeGames", "FreeGames").backgroundResetClip = clips.Get<Clip>("Mountain");
    AddWay(0, 1).backgroundAnimation = clips.Get<Clip>("Travel");
    AddWay(1, 0).callPresentationComplete = true;
    Frames(1);
    Game().transitionController->AddTransitionSettings(scene);
  }

  float Height(const char* object) { return stage.Child(object)->localPosition.y; }
  void GoTo(const char* next, const char* from, const char* fromScene) {
    Answer(next, from);
    Game().TransitionToNextLocation();
    Flow("outro ", fromScene).Finish();
    Diary();
  }
  void GoUp() {
    GoTo("FreeGames", "Base", "BaseGame");
    Frames(12, 0.25f);
    Flow("intro ", "FreeGames").Finish();
    Server().TakeRequests();
    Diary();
  }

  Ref<WistoTransitionScene> scene;
  Ref<ClipPlayer> land;
  Ref<SetableCondition> wide;
  Ref<Finger> finger;

 private:
  WistoSceneConfiguration& AddScene(const char* feature, const std::string& name) {
    auto& added = stage.AddChild(name).Add<WistoSceneConfiguration>();
    added.featureName = feature;
    added.sceneName = name;
    added.reelAnimationPlayerName = name + "Reels";
    added.backgroundAnimationPlayer = land;
    added.reelsResetAnimations.wideAnimation = clips.Get<Clip>("Stay");
    added.reelsExitAnimations.wideAnimation = clips.Get<Clip>("Leave");
    added.reelsEnterAnimations.wideAnimation = clips.Get<Clip>("Come");
    added.reelsHideAnimations.wideAnimation = clips.Get<Clip>("Away");
    scene->sceneConfigurations.push_back(&added);
    return added;
  }
  WistoTransitionConfiguration& AddWay(size_t from, size_t to) {
    auto& added = stage.AddChild("Way").Add<WistoTransitionConfiguration>();
    added.fromScene = scene->sceneConfigurations[from];
    added.toScene = scene->sceneConfigurations[to];
    scene->transitionConfigurations.push_back(&added);
    return added;
  }

  const Bundle clips{"clips",
                     {{"Stay.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0] ] } } })"},
                      {"Leave.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0], [0.5, 1000] ] } } })"},
                      {"Come.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, -1000], [0.5, 0] ] } } })"},
                      {"Away.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, -1000] ] } } })"},
                      {"Travel.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0], [2, -150] ] } } })"},
                      {"Mountain.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, -150] ] } } })"}}};
};

TEST_F(WstVll_5RWaysTest, TheReelsLeaveAndTheViewStays) {
  EXPECT_EQ(scene->Transitions().size(), 2u);
  GoTo("FreeGames", "Base", "BaseGame");
  Frames(2, 0.2f);
  EXPECT_EQ(Shown(), "BaseGame");
  EXPECT_GT(Height("BaseGameReels"), 100);
  EXPECT_TRUE(finger->enabled);
  Frames(2, 0.2f);
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_EQ(Height("FreeGamesReels"), -1000) << "nobody is there while the view travels";
  EXPECT_LT(Height("Land"), -10);
  Frames(9, 0.25f);
  EXPECT_EQ(Height("FreeGamesReels"), 0);
  EXPECT_EQ(Height("Land"), -150);
  EXPECT_TRUE(scene->Owner().Active());
  Flow("intro ", "FreeGames").Finish();
  EXPECT_TRUE(Game().SceneHasControl());
  Diary();
}

TEST_F(WstVll_5RWaysTest, AreOverAtOnceForWhoIsInAHurry) {
  GoTo("FreeGames", "Base", "BaseGame");
  Frames(1, 0.2f);
  finger->SlamInputReceived();
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_EQ(Height("BaseGameReels"), -1000);
  EXPECT_EQ(Height("FreeGamesReels"), 0);
  EXPECT_EQ(Height("Land"), -150);
  EXPECT_FALSE(finger->enabled);
  Flow("intro ", "FreeGames").Finish();
  Frames(12, 0.25f);
  EXPECT_EQ(Height("FreeGamesReels"), 0) << "nothing goes on";
  EXPECT_TRUE(Game().SceneHasControl());
  Diary();
}

// The way home ends when the server knows that the free games have been seen, or when it doesn't want to know.
TEST_F(WstVll_5RWaysTest, WaitForTheServerOnTheWayHome) {
  for (const bool refuses : {false, true}) {
    GoUp();
    GoTo("Base", "FreeGames", "FreeGames");
    Frames(2, 0.1f);
    EXPECT_FALSE(finger->enabled);
    EXPECT_EQ(Server().TakeRequests(), "machine/presentationComplete");
    Frames(12, 0.25f);
    EXPECT_EQ(Shown(), "BaseGame");
    EXPECT_TRUE(Game().transitionController->TransitionInProgress());
    const char reply[] =
        R"({"command":"machine/presentationComplete","requestId":"9","data":{"machineId":"TestGame"}})";
    if (refuses) {
      Server().Refuse(reply);
    } else {
      Server().Send(reply);
      scene->AllDataForwarded("machine/presentationComplete");
    }
    Flow("intro ").Finish();
    EXPECT_TRUE(Game().SceneHasControl());
    Diary();
  }
}

TEST_F(WstVll_5RWaysTest, ShowWhereThePlayerComesBackToAsSoonAsTheScreenHasAShape) {
  wide->SetPasses(false);
  scene->OnPowerHitGameLoaded("FreeGames", {}, {});
  EXPECT_EQ(Height("Land"), 0);
  wide->SetPasses(true);
  EXPECT_EQ(Height("Land"), -150);
}

TEST_F(WstVll_5RWaysTest, LeadToAFeatureWithALandscapeOfItsOwn) {
  scene->hideScene = true;
  for (const auto& [next, isShown] : {std::pair("FreeGames", true), {"GrandaVeloRespinsBonus", false}}) {
    GameLocationManager::Instance()->SetGameLocation("Base", next, false);
    scene->HideScene();
    EXPECT_EQ(scene->Owner().Active(), isShown) << next;
  }
  TakeLog();  // this game has no such feature
}

}  // namespace
}  // namespace Games::WstVll_5R

#include "FromJson.h"
#include "cabinet/hosting/GameLayer.h"
#include "engine/input/Input.h"
#include "games/core/GameTest.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/statics/StaticObjectMedia.h"
#include "games/core/media/VerticalText.h"
#include "games/core/media/scenes/ConditionalObjectPositioner.h"
#include "games/core/media/scenes/SpriteColors.h"
#include "games/core/media/steps/ObjectSteps.h"
#include "games/core/media/steps/ParticleSteps.h"
#include "games/core/media/steps/PictureSteps.h"
#include "games/core/media/steps/WaitSteps.h"
#include "platform/device/Device.h"

namespace Games::Shared {

namespace {

// A game that may be played whenever the test says so.
class ControlledLayer final : public Vorq::Cabinet::GameLayer {
 public:
  bool GameHasControl() const override { return control; }
  static inline bool control = true;
};

// A scene with a step, written as content has it.
class MediaStepsTest : public GameTest {
 protected:
  MediaStepsTest() { IGameLayer::Use<ControlledLayer>(); }

  void Load(const std::string& components, const std::string& children = "[]") {
    SceneObject& object = stage.AddChild("Scene");
    object.Load(R"({ "components": [ )" + components + R"( ], "children": )" + children + " }", &clips);
    step = object.Get<IDelayElement>();
  }
  // How many tenths of a second it takes until the step has answered; -1 when it doesn't.
  int Tenths() {
    finished = 0;
    step->PerformDelayAction(count);
    for (int tenths = 0; tenths < 100; ++tenths, Frames(1, 0.1f)) {
      if (finished > 0) return tenths;
    }
    return -1;
  }
  SceneObject& Scene() { return *stage.Child("Scene"); }
  std::string Seen() {
    std::string seen;
    for (const auto& child : Scene().Children()) seen += child->Active() ? "+" : "-";
    return seen;
  }

  const Bundle clips{"clips",
                     {{"Second.clip.json", R"({ "length": 1 })"},
                      {"Glow.data.json", R"({ "Engine.Material": { "shines": true } })"},
                      {"Chip.prefab.json", R"({ "position": [3, 0] })"}}};
  Object caller;
  int finished = 0;
  const DelayCallback count{&caller, [this](IDelayElement&) { ++finished; }};
  Ref<IDelayElement> step;
};

constexpr const char* twoLamps = R"([ { "name": "Lamp0" }, { "name": "Lamp1", "active": false } ])";

}  // namespace

TEST_F(MediaStepsTest, WaitsAsLongAsContentSays) {
  const std::pair<const char*, int> cases[] = {
      {R"({ "Games.Shared.DelayedTime": { "delayTime": 1 } })", 10},
      {R"({ "Games.Shared.DelayedTime": {} })", 1},
      {R"({ "Games.Shared.DelayedTime": { "requireGameControl": true } })", 0},
      {R"({ "Games.Shared.DelayedTime": { "delayTime": 0.5, "requireGameControl": true } })", 5},
      {R"({ "Games.Shared.DelayedRandomTime": { "timeMin": 0.5, "timeMax": 0.5 } })", 5},
      {R"({ "Games.Shared.DelayedWaitForItems": { "addItems": [ { "animationTime": "Second", "time": 1 } ],
                                                  "subtractItems": [ { "time": 0.5 } ] } })",
       15},
      {R"({ "Games.Shared.DelayedAnimationTimeOffset": { "animation": "Second", "offset": -0.5 } })", 5},
      {R"({ "Games.Shared.DelayedAnimationTimeOffset": { "animation": "Second", "offset": -2 } })", 1},
      {R"({ "Games.Shared.DelayedAutoPlayPause": {} })", 4},
      {R"({ "Games.Shared.DelayedWaitForEndOfFrame": {} })", 1},
      {R"({ "Games.Shared.DelayedEnsureGameControl": {} })", 0},
      {R"({ "Games.Shared.DelayedVibrate": {} })", 0}};
  for (const auto& [content, tenths] : cases) {
    Load(content);
    EXPECT_NEAR(Tenths(), tenths, tenths > 1) << content;
    step->PerformDelayAction(count);
    step->InterruptReset(false);
    const int before = finished;
    Frames(30, 0.1f);
    EXPECT_EQ(finished, before) << content;
    Scene().SetActive(false);
    EXPECT_EQ(Tenths(), 0) << "switched off: " << content;
    Scene().Destroy();
    Frames(1);
  }
  EXPECT_EQ(Platform::Device::requests.vibrations, 3);
}

TEST_F(MediaStepsTest, HoldsItsBreathWhileAPopupIsOpen) {
  Load(R"({ "Games.Shared.DelayedTime": { "delayTime": 1, "requireGameControl": true } })");
  step->PerformDelayAction(count);
  Frames(5, 0.1f);
  ControlledLayer::control = false;
  Frames(20, 0.1f);
  EXPECT_EQ(finished, 0);
  ControlledLayer::control = true;
  step->PerformDelayAction(count);  // joins in
  Frames(6, 0.1f);
  EXPECT_EQ(finished, 2);

  auto& pause = *Scene().Get<DelayedTime>();
  pause.PerformDelayAction(count);
  Frames(5, 0.1f);
  EXPECT_FALSE(pause.ChangeDelayTime(2, false));
  EXPECT_TRUE(pause.RestartWaitTime());
  Frames(18, 0.1f);
  EXPECT_EQ(finished, 2);
  Frames(3, 0.1f);
  EXPECT_EQ(finished, 3);
}

TEST_F(MediaStepsTest, ShowsAndHidesAlsoWhenItIsCutShort) {
  Load(R"({ "Games.Shared.DelayedObjectSetActive": { "targetSceneObjects": [ "Lamp*" ] } })", twoLamps);
  EXPECT_EQ(Tenths(), 0);
  EXPECT_EQ(Seen(), "--");
  Scene().Get<DelayedObjectSetActive>()->enableSceneObject = true;
  step->InterruptReset(false);
  EXPECT_EQ(Seen(), "++");
  Scene().Destroy();
  Frames(1);

  Load(
      R"({ "Games.Shared.DelayedObjectToggleWithInterrupt": { "sceneObjects": [ "Lamp*" ], "enableSceneObject": true } })",
      twoLamps);
  EXPECT_EQ(Tenths(), -1);
  EXPECT_EQ(Seen(), "++");
  step->InterruptReset(true);
  EXPECT_EQ(Seen(), "--");
  EXPECT_EQ(finished, 1);
  Scene().Destroy();
  Frames(1);

  Load(R"({ "Games.Shared.DelayedObjectFlash": { "listOfObjectsToFlash": [ "Lamp0" ], "flashSequence": [
              { "enable": false, "durationInSeconds": 0.2 }, { "enable": true, "durationInSeconds": 0.2 }, {} ] } })",
       twoLamps);
  step->PerformDelayAction(count);
  EXPECT_EQ(Seen(), "--");
  Frames(3, 0.1f);
  EXPECT_EQ(Seen(), "+-");
  step->InterruptReset(false);
  EXPECT_EQ(Seen(), "--");
  EXPECT_NEAR(Tenths(), 4, 1);
}

TEST_F(MediaStepsTest, MovesClonesAndPutsBack) {
  Load(R"({ "Games.Shared.DelayedSetPosition": { "transformToAdjust": "Lamp0", "valueModifications": [5, 2, 9],
                                                 "updateY": true, "offsetCurrentPosition": true } },
          { "Games.Shared.DelayedSetScale": { "transformToAdjust": "Lamp0", "valueModifications": [2, 5, 5],
                                              "updateX": true } },
          { "Games.Shared.DelayedCloneObject": { "objectToClone": "Lamp0", "newParentObject": "Lamp1", "position": [7, 0] } },
          { "Games.Shared.DelayedInvokeEvent": { "function": [
              { "target": "Lamp0:OrderInLayerAnimationEvent", "operation": "ChangeOrderInLayer", "argument": "4" } ] } })",
       R"([ { "name": "Lamp0", "position": [1, 1], "components": [ { "Engine.SpriteRenderer": {} },
                { "Games.Shared.OrderInLayerAnimationEvent": { "ObjectsToChange": [ "." ] } } ] }, { "name": "Lamp1" } ])");
  SceneObject& lamp = *Scene().Child("Lamp0");
  auto& move = *Scene().Get<DelayedSetPosition>();
  move.Cleanup();  // there is nothing to put back yet
  EXPECT_EQ(lamp.localPosition, glm::vec3(1, 1, 0));
  move.PerformDelayAction(count);
  EXPECT_EQ(lamp.localPosition, glm::vec3(1, 3, 0));
  move.Cleanup();
  EXPECT_EQ(lamp.localPosition, glm::vec3(1, 1, 0));
  Scene().Get<DelayedSetScale>()->PerformDelayAction(count);
  EXPECT_EQ(lamp.localScale, glm::vec3(2, 1, 1));

  auto& clone = *Scene().Get<DelayedCloneObject>();
  clone.PerformDelayAction(count);
  clone.InterruptReset(false);
  EXPECT_EQ(finished, 3);
  const auto& clones = Scene().Child("Lamp1")->Children();
  ASSERT_EQ(clones.size(), 2u);
  EXPECT_EQ(clones[1]->localPosition, glm::vec3(7, 0, 0));
  clone.Cleanup();
  Frames(1);
  EXPECT_TRUE(clones.empty());

  Scene().Get<DelayedInvokeEvent>()->PerformDelayAction(count);
  EXPECT_EQ(lamp.Get<SpriteRenderer>()->sortingOrder, 4);
}

TEST_F(MediaStepsTest, DimsSpritesUntilTheCleanUp) {
  Load(
      R"({ "Games.Shared.DelayedSpriteDimEffect": { "dimAmount": 0.5, "fadeDuration": 1, "renderers": [ "Lamp0" ] } })",
      R"([ { "name": "Lamp0", "components": [ { "Engine.SpriteRenderer": { "color": "#FF00FF80" } } ] } ])");
  const auto light = [&] { return Scene().Child("Lamp0")->Get<SpriteRenderer>()->color.r; };
  step->PerformDelayAction(count);
  Frames(5, 0.1f);
  EXPECT_NEAR(light(), 0.75, 0.01);
  Frames(6, 0.1f);
  EXPECT_EQ(finished, 1);
  EXPECT_NEAR(light(), 0.5, 0.001);
  Scene().Get<DelayedSpriteDimEffect>()->Cleanup();
  EXPECT_EQ(light(), 1);
}

// A mark that is dim already goes dark with the rest, and is as it was afterwards.
TEST_F(MediaStepsTest, GivesLightBackAsOftenAsItWasTaken) {
  SceneObject& lamp = stage.AddChild("Lamp");
  const auto& sprite = lamp.Add<SpriteRenderer>();
  auto& light = lamp.Add<SpriteDimEffect>();
  light.ApplyDim();
  light.ApplyDim();
  EXPECT_EQ(sprite.color.r, 0.25f);
  light.ResetDim();
  EXPECT_EQ(sprite.color.r, 0.5f);
  light.ResetDim();
  light.ResetDim();
  EXPECT_EQ(sprite.color.r, 1);
}

TEST_F(MediaStepsTest, WaitsForParticlesAsLongAsItIsTold) {
  constexpr const char* system = R"([ { "name": "Coins", "components": [ { "Engine.ParticleSystem": {
      "playOnEnable": false, "duration": 0.5, "rateOverTime": 100, "lifetime": [1, 1] } } ] } ])";
  const std::pair<const char*, int> cases[] = {{"EmitOne", 1}, {"WhileEmitting", 5}, {"WhileAlive", 15}};
  for (const auto& [behavior, tenths] : cases) {
    Load(R"({ "Games.Shared.DelayedParticleSystem": { "targetParticleSystem": "Coins", "deactivateWhenDead": true,
              "delayBehavior": ")" +
             std::string(behavior) + R"(" } })",
         system);
    EXPECT_NEAR(Tenths(), tenths, tenths > 1) << behavior;
    EXPECT_EQ(Scene().Child("Coins")->Get<ParticleSystem>()->IsEmitting(), tenths == 1);
    Frames(20, 0.1f);
    EXPECT_EQ(Seen(), "-") << behavior;
    Scene().Destroy();
    Frames(1);
  }
  Load(
      R"({ "Games.Shared.DelayedStopParticleSystem": { "targetParticleSystems": [ "Coins" ], "waitUntilDead": true } })",
      system);
  Scene().Child("Coins")->Get<ParticleSystem>()->Play();
  Frames(2, 0.1f);
  EXPECT_NEAR(Tenths(), 10, 1);
}

TEST_F(MediaStepsTest, SparklesFollowTheFingerWhileTheGameMayBePlayed) {
  Load(
      R"({ "Games.Shared.TouchParticlePlayer": { "particles": "Sparkles", "staticTouchCameras": [ "View" ] } })",
      R"([ { "name": "Sparkles", "position": [0, 0, 3], "components": [ { "Engine.ParticleSystem": { "rateOverTime": 9 } } ] } ])");
  Frames(1);
  SceneObject& view = stage.AddChild("View");
  view.Add<Camera>();
  StaticObjectManager::AddObject(view, "View");
  EXPECT_TRUE(Scene().Get<IStaticObjectUser>()->GetUsedObjectNames().empty());
  auto& sparkles = *Scene().Child("Sparkles")->Get<ParticleSystem>();
  Input::Press(0, Screen::Size() / 2.0f + glm::vec2(30, 20));
  Frames(1);
  EXPECT_TRUE(sparkles.IsEmitting());
  EXPECT_EQ(sparkles.Owner().WorldPosition(), glm::vec3(30, 20, 3));
  Input::Release(0, Screen::Size() / 2.0f);
  Frames(1);
  EXPECT_FALSE(sparkles.IsEmitting());
}

TEST_F(MediaStepsTest, WritesWhatTheServerSays) {
  Load(
      R"({ "Games.Shared.DelayedSetValues": { "textAndValues": [
              { "dataForwarder": ".", "genericDataName": "Coins", "textComponents": [ "Coins" ], "postFixString": " WON" },
              { "dataForwarder": ".", "genericDataName": "Share", "textComponents": [ "Share" ] } ] } },
          { "Games.Shared.GenericDataForwarder": { "dataPieces": [
              { "name": "Coins", "paths": [ "Coins" ], "type": "Int", "use64Bit": true },
              { "name": "Share", "paths": [ "Share" ], "type": "Float", "use64Bit": true } ] } })",
      R"([ { "name": "Coins", "components": [ { "Engine.Label": {} } ] },
            { "name": "Share", "components": [ { "Engine.Label": {} } ] } ])");
  Scene().Get<GenericDataForwarder>()->ForwardData(FromJson(R"({ "Coins": 5000000000, "Share": 1234.9 })"));
  EXPECT_EQ(Tenths(), 0);
  EXPECT_EQ(Scene().Child("Coins")->Get<Label>()->text, "5,000,000,000 WON");
  EXPECT_EQ(Scene().Child("Share")->Get<Label>()->text, "1,234");
}

TEST_F(MediaStepsTest, WritesFromTopToBottom) {
  auto& vertical = stage.Add<VerticalText>();
  EXPECT_EQ(vertical.ParseText("AB"), "AB");
  vertical.fontSizes = {"40"};
  EXPECT_EQ(vertical.ParseText("AÄ"), "<size=40>A\n<size=40>Ä");
  vertical.characterSettings = {{"C", "", "", "50%"}};
  EXPECT_EQ(vertical.ParseText("ABCD"),
            "<size=40>A\n<size=40><line-height=50%>B\n<size=40>C</line-height>\n<size=40>D");
  vertical.characterSettings = {{"B", "20", "10", ""}};
  vertical.fontSizes = {"60", "40"};
  EXPECT_EQ(vertical.ParseText("ABC"), "<size=60>A\n<size=20>\n<size=40>B\n<size=10>\n<size=40>C");
  vertical.fontSizes = {"60", ""};
  EXPECT_EQ(vertical.ParseText("AC"), "<size=60>A\nC") << "it is as large as the text";
  vertical.characterSettings = {{"C", "", "", "50%"}};
  EXPECT_EQ(vertical.ParseText("ABC"), "<size=60><line-height=50%>A\nB\nC</line-height>");
}

TEST_F(MediaStepsTest, StandsWhereTheLastConditionWantsIt) {
  Load(
      R"({ "Games.Shared.ConditionalObjectPositioner": { "controlObject": "Meter", "positions": [
              { "conditional": "Free", "position": [10, 0, 0] }, { "conditional": "Bonus", "position": [20, 0, 0] } ] } },
          { "Games.Shared.DelayedTime": {} })",
      R"([ { "name": "Meter", "rect": {} }, { "name": "Free", "components": [ { "Games.Shared.SetableCondition": {} } ] },
            { "name": "Bonus", "components": [ { "Games.Shared.SetableCondition": {} } ] } ])");
  const auto pass = [&](const char* name, bool passes) {
    dynamic_cast<ConditionalBase&>(*Scene().Child(name)->Get<IConditional>()).SetPasses(passes);
    return Scene().Child("Meter")->localPosition.x;
  };
  EXPECT_EQ(pass("Free", true), 10);
  EXPECT_EQ(pass("Bonus", true), 20);
  EXPECT_EQ(pass("Bonus", false), 20);
  pass("Free", false);
  EXPECT_EQ(pass("Free", true), 10);
}

TEST_F(MediaStepsTest, ClonesTemplatesButMovesNone) {
  Load(
      R"({ "Games.Shared.DelayedCloneObject": { "objectToClone": "@Chip", "newParentObject": "Stack", "setTransform": false } },
          { "Games.Shared.DelayedSetParentObject": { "objectsToSet": [ "@Chip" ], "newParentObject": "Stack" } })",
      R"([ { "name": "Stack", "position": [1, 0] } ])");
  EXPECT_EQ(Tenths(), 0);
  const auto& chips = Scene().Child("Stack")->Children();
  ASSERT_EQ(chips.size(), 1u);
  EXPECT_EQ(chips[0]->WorldPosition(), glm::vec3(3, 0, 0));
  Scene().Get<DelayedSetParentObject>()->PerformDelayAction(count);
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(chips.size(), 1u);
  EXPECT_NE(TakeCaught().find("Chip is a template"), std::string::npos);
  clips.Template("Chip")->Destroy();
  Frames(1);
  EXPECT_TRUE(clips.Template("Chip"));
}

// Each changes one thing of a small scene, and some also when their flow only passes over them.
TEST_F(MediaStepsTest, ChangesOneThingAtATime) {
  constexpr const char* scene = R"([
      { "name": "Lamp", "position": [5, 0], "components": [ { "Engine.SpriteRenderer": {} }, { "Engine.SortingGroup": {} },
            { "Engine.BoxCollider2D": {} } ], "children": [ { "name": "Bulb" } ] },
      { "name": "Stand", "position": [3, 0] },
      { "name": "Panel", "rect": {}, "components": [ { "Engine.Image": {} } ] },
      { "name": "Sign", "components": [ { "Engine.Label": { "text": "WIN {0}!" } }, { "Games.Shared.ParameterizedTextArea": {} } ] } ])";
  SceneObject* lamp = nullptr;
  const std::function<std::string()> light = [&] { return lamp->Get<SpriteRenderer>()->SwitchedOn() ? "on" : "off"; };
  const std::function<std::string()> touch = [&] { return lamp->Get<Collider2D>()->SwitchedOn() ? "on" : "off"; };
  const std::function<std::string()> place = [&] {
    return lamp->Parent()->name + " " + std::to_string(std::lround(lamp->localPosition.x));
  };
  const std::function<std::string()> layers = [&] {
    return std::to_string(lamp->Layer()) + " " + std::to_string(lamp->Child("Bulb")->Layer());
  };
  const std::function<std::string()> order = [&] { return std::to_string(lamp->Get<SpriteRenderer>()->sortingOrder); };
  const std::function<std::string()> group = [&] { return std::to_string(lamp->Get<SortingGroup>()->sortingOrder); };
  const std::function<std::string()> shine = [&] { return lamp->Get<SpriteRenderer>()->material ? "yes" : "no"; };
  const std::function<std::string()> panel = [&] {
    return Scene().Child("Panel")->Get<Image>()->color.g > 0 ? "white" : "red";
  };
  const std::function<std::string()> sign = [&] { return Scene().Child("Sign")->Get<Label>()->text; };
  struct Change {
    std::string step, fields;
    const std::function<std::string()>& what;
    std::string performed, passedOver;
  };
  const Change changes[] = {
      {"DelayedEnableBehaviour", R"("behaviours": [ "Lamp:SpriteRenderer" ])", light, "off", "on"},
      {"DelayedEnableBehaviour", R"("behaviours": [ "Lamp:SpriteRenderer" ], "executeInInterrupt": true)", light, "off",
       "off"},
      {"DelayedEnableCollider", R"("colliderObjects": [ "Lamp" ])", touch, "off", "off"},
      {"DelayedSetParentObject", R"("newParentObject": "Stand", "objectsToSet": [ "Lamp" ])", place, "Stand 0",
       "Stand 0"},
      {"DelayedSetParentObject", R"("newParentObject": "Stand", "objectsToSet": [ "Lamp" ], "resetTransform": false)",
       place, "Stand 2", "Stand 2"},
      {"DelayedSetObjectLayer", R"("newLayer": 4, "sceneObjects": [ "Lamp" ])", layers, "4 4", "4 4"},
      {"DelayedSetObjectLayer", R"("newLayer": 4, "sceneObjects": [ "Lamp" ], "setChildObjects": false)", layers, "4 0",
       "4 0"},
      {"DelayedSetSortingOrder", R"("newOrder": 7, "renderersToUpdate": [ "Lamp" ])", order, "7", "0"},
      {"DelayedSetSortingGroupOrder", R"("newOrder": 7, "groups": [ "Lamp" ])", group, "7", "0"},
      {"DelayedSetMaterial", R"("newMaterial": "Glow", "spriteRenderers": [ "Lamp" ])", shine, "yes", "no"},
      {"DelayedSetImageColor", R"("imageToSet": "Panel", "colorToSnapTo": "#FF0000")", panel, "red", "white"},
      {"DelayedSetImageColor", R"("imageToSet": "Panel", "colorToSnapTo": "#FF0000", "performInInterrupt": true)",
       panel, "white", "red"},
      {"DelayedSetParameterizedText", R"("newTextValue": "500", "textComponents": [ "Sign" ])", sign, "WIN 500!",
       "WIN 500!"}};
  for (const Change& change : changes) {
    for (const bool isPerformed : {true, false}) {
      SCOPED_TRACE(change.step + " " + change.fields);
      Load(R"({ "Games.Shared.)" + change.step + R"(": { )" + change.fields + " } }", scene);
      lamp = Scene().Child("Lamp");
      if (isPerformed) {
        EXPECT_EQ(Tenths(), 0);
      } else {
        step->InterruptReset(false);
      }
      EXPECT_EQ(change.what(), isPerformed ? change.performed : change.passedOver);
      Scene().Destroy();
      Frames(1);
    }
  }
}

TEST_F(MediaStepsTest, SparklesForAsLongAsItsFlow) {
  Load(
      R"({ "Games.Shared.DelayedParticles": { "particlesToPlay": [ "Sparks" ] } },
          { "Games.Shared.ParticlePlayer": { "system": "Sparks" } })",
      R"([ { "name": "Sparks", "components": [ { "Engine.ParticleSystem": { "playOnEnable": false, "loops": true, "rateOverTime": 9 } },
                { "Games.Shared.CustomParticleRateOverDistance": { "baseHeight": 1500 } } ] } ])");
  const Ref<ParticleSystem> sparks = Scene().Child("Sparks")->Get<ParticleSystem>();
  EXPECT_FLOAT_EQ(sparks->rateOverDistance, 1500 * 0.25f / Screen::Size().y) << "as dense as on any screen";
  EXPECT_EQ(Tenths(), -1) << "nobody can wait for it";
  EXPECT_TRUE(sparks->IsEmitting());
  step->InterruptReset(true);
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(sparks->IsEmitting());
  auto& player = *Scene().Get<ParticlePlayer>();
  player.Stop();
  EXPECT_EQ(Seen(), "-");
  player.Play();
  EXPECT_TRUE(sparks->IsEmitting());
}

}  // namespace Games::Shared

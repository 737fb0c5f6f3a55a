/*
 * Tests how extensions, scenes that come in bundles of their own, are loaded and joined to a game.
 * AllDataForwarded makes the controller set its builders to work, which takes some frames; the
 * controller is initialized once each of them has joined or been given up. TestBundles decides
 * whether a bundle comes, fails or is held back. The later tests deal with what an extension
 * shares with the game: steps, the rules screen, taps, pictures and sounds.
 */
#include "TestSounds.h"
#include "engine/input/Input.h"
#include "games/core/GameTest.h"
#include "games/core/dash/slams/DynamicExtensionTouchScreenInputDetector.h"
#include "games/core/flow/extensions/DynamicExtensionBuilder.h"
#include "games/core/flow/extensions/DynamicExtensionBuilderController.h"
#include "games/core/flow/extensions/DynamicExtensionDelay.h"
#include "games/core/flow/extensions/assets/AssetMappingGroup.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

// An extension that fails while it joins the game.
struct DamagedBlueprint : DynamicExtensionBlueprint {
  void Initialize() override { throw std::runtime_error("damaged"); }
};
// The scene in the Damaged bundle names this type, so it has to be registered.
static const Registered<DamagedBlueprint> registeredDamagedBlueprint;

namespace {

struct PlayedLayer final : Vorq::Cabinet::GameLayer {
  bool GameHasControl() const override { return true; }
};

class ExtensionsTest : public GameTest {
 protected:
  // Adds a builder for an extension of that name, which is in a bundle of that name.
  DynamicExtensionBuilder& Add(const std::string& name) {
    auto& builder = stage.AddChild(name).Add<DynamicExtensionBuilder>();
    // One name serves for the object, the blueprint and the scene, so a bundle for "Lights" must
    // hold "Lights.scene.json" with an object "Lights" in it.
    builder.blueprintName = builder.scenePath = builder.sceneName = name;
    controller.extensionBuilders.emplace_back(&builder);
    return builder;
  }
  TestBundles& Bundles() { return dynamic_cast<TestBundles&>(*IAssetBundleManager::Instance()); }

  DynamicExtensionBuilderController& controller = stage.AddChild("Extensions").Add<DynamicExtensionBuilderController>();
  // Maps the name Flash to the TestStep on the object "flash ", whose trailing space keeps the
  // diary entries apart.
  const Bundle lights{"Lights", {{"Lights.scene.json", R"({ "children": [ { "name": "Lights", "components": [
                          { "Games.Shared.DynamicExtensionBlueprint": {} },
                          { "Games.Shared.DelayMapping": { "delayMaps": [ { "delayName": "Flash", "delay": "flash " } ] } } ],
                        "children": [ { "name": "flash ", "components": [ { "Games.Shared.TestStep": {} } ] } ] } ] })"}}};
  const Bundle empty{"Empty", {{"Empty.scene.json", "{}"}}};
  const Bundle damaged{
      "Damaged",
      {{"Damaged.scene.json",
        R"({ "children": [ { "name": "Damaged", "components": [ { "Games.Shared.DamagedBlueprint": {} } ] } ] })"}}};
};

}  // namespace

// Whatever is wrong with an extension, the scene that waits for all of them can begin.
TEST_F(ExtensionsTest, AreLeftOutWhereTheyCannotBeHad) {
  const struct {
    const char* name;
    bool joins;
    const char* reason;
  } extensions[] = {{"Lights", true, ""},
                    {"Missing", false, "its bundle cannot be had"},
                    {"Late", false, "it comes too late"},
                    {"Other", false, "its bundle has no scene Other"},
                    {"Empty", false, "its scene is empty"},
                    {"Damaged", false, "it is damaged"}};
  // A failing bundle is refused, while one held back gives no answer until Finish.
  Bundles().failing = {"Missing"};
  Bundles().heldBack = {"Late"};
  for (const auto& extension : extensions) Add(extension.name);
  // The empty entry must not keep the controller waiting.
  controller.extensionBuilders.emplace_back();  // the scene names one that isn't there
  int reports = 0;
  controller.InitializationComplete.Add({&stage, [&](IDynamicExtensionBuilder&) { ++reports; }});
  controller.AllDataForwarded("machine/info");
  Frames(3);
  EXPECT_FALSE(controller.Initialized());  // there is still hope for the late one
  // Two long frames use up the time that Late is given, and the controller goes on without it.
  Frames(2, 10);
  EXPECT_TRUE(controller.Initialized());
  EXPECT_EQ(reports, 1);
  // The bundle comes after all is decided. It must neither bring its extension in nor stay in
  // memory.
  Bundles().Finish("Late");
  // The exception from Initialize was caught and noted, so it didn't stop the other extensions.
  EXPECT_NE(TakeCaught().find("Damaged"), std::string::npos);
  const std::string log = TakeLog();
  // One that joins keeps its scene and its bundle and isn't mentioned in the log. One that is left
  // out has neither, and the log gives the reason.
  for (const auto& [name, joins, reason] : extensions) {
    SCOPED_TRACE(name);
    EXPECT_EQ(stage.Child(name)->Get<DynamicExtensionBuilder>()->Initialized(), joins);
    EXPECT_EQ(Scenes::Instance().Find(name) != nullptr, joins);
    EXPECT_EQ(Bundles().inMemory.contains(name), joins);
    EXPECT_EQ(log.find(std::string("without ") + name + ": " + reason) != std::string::npos, !joins) << log;
  }
}

TEST_F(ExtensionsTest, KeepNobodyWaitingWhereThereAreNone) {
  controller.AllDataForwarded("machine/info");
  // No frame is run: the answer must be there when the call returns.
  EXPECT_TRUE(controller.Initialized());
}

TEST_F(ExtensionsTest, AreThoseThatTheServerNames) {
  auto& forwarder = stage.AddChild("List").Add<DynamicExtensionsDataForwarder>();
  forwarder.sceneName = "BaseGame";
  // Inactive until the forwarder and the builders are set, so that the controller begins with
  // both.
  SceneObject& object = stage.AddChild("Chosen", false);
  auto& chosen = object.Add<DynamicExtensionBuilderController>();
  chosen.dataForwarder = &forwarder;
  chosen.extensionBuilders = {&Add("Lights"), &Add("Missing")};
  object.SetActive(true);
  // The list lies under the forwarder's sceneName: machineInfo, then BaseGame, then
  // DynamicExtensions. It names Lights alone, so the controller needn't wait for Missing.
  forwarder.ForwardData(Integration::ObjectData(
      "machineInfo",
      {Integration::ObjectData("BaseGame", {Integration::StringArrayData("DynamicExtensions", {"Lights"})})}));
  chosen.AllDataForwarded("machine/info");
  Frames(2);
  EXPECT_TRUE(chosen.Initialized());
  EXPECT_TRUE(stage.Child("Lights")->Get<DynamicExtensionBuilder>()->Initialized());
}

TEST_F(ExtensionsTest, LendTheirStepsToTheGame) {
  auto& step = stage.AddChild("Step").Add<DynamicExtensionDelay>();
  step.dynamicExtensionBuilder = &Add("Lights");
  step.delayName = "Flash";
  int finished = 0;
  const DelayCallback count(&stage, [&](IDelayElement&) { ++finished; });
  // With no extension to ask, the step is over at once and doesn't hold up the game.
  step.PerformDelayAction(count);  // not there yet
  EXPECT_EQ(finished, 1);
  controller.AllDataForwarded("machine/info");
  Frames(2);
  // Now the step mapped to Flash runs and keeps the callback until it is interrupted. The diary
  // has its start, "flash ", and its end, "flash /".
  step.PerformDelayAction(count);
  EXPECT_EQ(finished, 1);
  step.InterruptReset(false);
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(std::exchange(TestStep::diary, ""), "flash flash /");
}

// Like the game itself. What they show of a win isn't over because the player reads.
TEST_F(ExtensionsTest, StandStillBehindTheRules) {
  auto& rules = stage.AddChild("Rules").Add<GameRulesController>();
  Add("Lights").gameRulesController = &rules;
  controller.AllDataForwarded("machine/info");
  Frames(2);
  SceneObject& lights = *Scenes::Instance().Find("Lights")->Child("Lights");
  // An extension that was hidden before the rules opened must stay hidden when they close. IsAside
  // tells the two cases apart: it is true for the one that the rules took away.
  for (const bool isShown : {true, false}) {
    lights.SetActive(isShown);
    rules.Opened();
    EXPECT_FALSE(lights.Active());
    EXPECT_EQ(lights.IsAside(), isShown);
    rules.Closed();
    EXPECT_EQ(lights.Active(), isShown);
  }
}

TEST_F(ExtensionsTest, HearTapsOnTheGame) {
  IGameLayer::Use<PlayedLayer>();
  auto& blueprint = stage.Add<DynamicExtensionBlueprint>();
  blueprint.SetCameraList({&stage.AddChild("Camera").Add<Camera>()});
  auto& detector = stage.Add<DynamicExtensionTouchScreenInputDetector>();
  int taps = 0;
  detector.SlamInputReceived.Add({&stage, [&] { ++taps; }});
  // The taps add up, hence 1 and then 2. Initialize runs again for each tap, so a blueprint that
  // was set in between is taken up.
  const auto tap = [&] {
    detector.Initialize();
    detector.Enable(true);
    // Press and release get a frame each, so that both can be noticed.
    Input::Press(0, {20, 20});
    Frames(1);
    Input::Release(0, {20, 20});
    Frames(1);
    return taps;
  };
  EXPECT_EQ(tap(), 0) << "nobody has told it yet which extension it belongs to";
  detector.blueprint = &blueprint;
  EXPECT_EQ(tap(), 1);
  EXPECT_EQ(tap(), 2);
}

// The game's pictures take the place of those that the extension was made with.
TEST_F(ExtensionsTest, AreDressedInTheArtOfTheGame) {
  const Bundle art("art", {{"coin.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"></svg>)"}});
  const Ref<Sprite> coin = art.Get<Sprite>("coin");
  // Builds one side: an object Art with a mapping, and a Spark below it. The names are the same on
  // both sides because CopyTo pairs mappings by object name and their entries by assetId.
  const auto side = [&](const char* name) {
    SceneObject& object = stage.AddChild(name).AddChild("Art");
    object.Add<SpriteMapping>();
    return std::pair(object.Get<SpriteMapping>(), &object.AddChild("Spark").Add<SpriteRenderer>());
  };
  const auto [own, ownSpark] = side("Game");
  const auto [its, itsSpark] = side("Extension");
  ownSpark->sprite = coin;
  own->AddNewMap(*ownSpark);
  // Adding the same renderer again must not make a second entry.
  own->AddNewMap(*ownSpark);
  ASSERT_EQ(own->maps.size(), 1U);
  its->AddNewMap(*itsSpark);
  auto& group = stage.AddChild("Own").Add<AssetMappingGroup>();
  auto& itsGroup = stage.AddChild("Its").Add<AssetMappingGroup>();
  group.assetMaps = {own};
  itsGroup.assetMaps = {its};
  group.CopyTo(itsGroup);
  EXPECT_EQ(itsSpark->sprite, coin);
  itsGroup.RemoveAllAssets();
  EXPECT_FALSE(itsSpark->sprite);
  // The game's Spark no longer finds an entry with its id. That is logged, and nothing is copied.
  its->maps[0].assetId = "Flame";
  group.CopyTo(itsGroup);
  EXPECT_EQ(TakeLog(), "Couldn't find SpriteMapping for - Art (Spark) in Art\n");
  // Now the mapping itself has no partner of its name either, and the picture stays empty.
  its->Owner().name = "Other";
  group.CopyTo(itsGroup);
  EXPECT_FALSE(itsSpark->sprite);
}

// An extension has loaded the sounds that it was made with, if any, when it joins the game.
TEST_F(ExtensionsTest, SoundLikeTheGame) {
  const std::string file = SoundFileOf(1);
  AudioClip chime(file), placeholder(file);
  auto& own = stage.AddChild("Game").AddChild("Sounds").Add<AudioMapping>();
  auto& its = stage.AddChild("Extension").AddChild("Sounds").Add<AudioMapping>();
  // One round has a sound to replace, the other has none. Both clips come from the same file, so
  // their ids are what tells them apart.
  for (AudioClip* const clip : {&placeholder, static_cast<AudioClip*>(nullptr)}) {
    SceneObject& object = stage.AddChild("Chime", false);
    auto& holder = object.Add<AudioHolder>();
    holder.clip = clip;
    // The placeholder is loaded as soon as the object is active, so CopyTo has to exchange a sound
    // in use and see that the old one is unloaded.
    holder.loadOnEnable = true;
    object.SetActive(true);
    Frames(2);
    own.maps.assign(1, {});
    own.maps[0].assetId = "Chime";
    own.maps[0].audioClip = &chime;
    // Drops the holder of the round before, so that just the new one is mapped.
    its.maps.clear();
    its.AddNewMap(holder);
    own.CopyTo(its);
    Frames(2);
    EXPECT_EQ(holder.clipId, chime.SoundId());
    holder.Play();
    EXPECT_TRUE(holder.PlaybackExists());
    EXPECT_FALSE(Foundation::AudioGrouping::IsClipLoaded(placeholder.SoundId()));
    object.SetActive(false);
  }
}

}  // namespace Games::Shared

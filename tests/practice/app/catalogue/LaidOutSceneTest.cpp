#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "platform/Files.h"
#include "practice/app/catalogue/LaidOutScene.h"

// Templates, what the game lays over them, copies, and a part that is the same for all games.
TEST(LaidOutSceneTest, TellsWhichFileSaysWhat) {
  const TemporaryFolder project;
  const std::filesystem::path content = project.path / "practice/content";
  Platform::WriteFile(content / "games_shared/Game.prefab.json", R"({
  "children": [
    { "name": "Machine", "template": "Machine", "scale": 2 } ] })");
  Platform::WriteFile(content / "games_shared/reels/Rows.prefab.json", R"({
  "components": [
    { "Games.Shared.DelayController": {
      "delayElements": [
        { "delayElement": "First" } ] } },
    { "Games.Shared.StaticObject": {} } ],
  "children": [ { "name": "Reel", "copies": 2, "step": [170, 0] } ] })");
  Platform::WriteFile(content / "games/$Game/game_$game/Machine.prefab.json", R"({ "template": "games_shared/Rows" })");
  Platform::WriteFile(content / "games/$Game/game_$game/bundle.json", R"({ "dependencies": [ "games_shared" ] })");
  Platform::WriteFile(content / "games/Tea/game_tea/BaseGame.scene.json", R"({ "template": "games_shared/Game",
  "children": [
    { "name": "Machine", "position": [0, 5],
      "components": [
        { "Games.Shared.DelayController": {
          "delayElements": [ "...",
            { "delayElement": "Tea \"Time\"" } ] } },
        { "Games.Shared.StaticObject": null } ],
      "children": [ { "name": "Reel1", "active": false } ] } ] })");
  const auto told = [&](const char* game, const char* path) {
    std::string text;
    try {
      text = Practice::LaidOutScene(project.path, game, path);
    } catch (const std::exception& fault) {
      return std::string(fault.what());
    }
    text = text.substr(text.find("\n\n") + 2);
    while (text.find("   ") != text.npos) text = ReplaceAll(text, "   ", "  ");
    return text;
  };
  EXPECT_EQ(told("Tea", "BaseGame/Machine"), R"(Machine  // games_shared/reels/Rows.prefab.json:1
  scale: 2  // games_shared/Game.prefab.json:3
  position: [0, 5]  // BaseGame.scene.json:3
  Games.Shared.DelayController  // games_shared/reels/Rows.prefab.json:3
  delayElements:  // BaseGame.scene.json:6
  { "delayElement": "First" }  // games_shared/reels/Rows.prefab.json:5
  { "delayElement": "Tea \"Time\"" }  // BaseGame.scene.json:7
Machine/Reel0  // games_shared/reels/Rows.prefab.json:7
  position: [-85, 0, 0]  // games_shared/reels/Rows.prefab.json:7
Machine/Reel1  // games_shared/reels/Rows.prefab.json:7
  position: [85, 0, 0]  // games_shared/reels/Rows.prefab.json:7
  active: false  // BaseGame.scene.json:9
)");
  EXPECT_EQ(told("Tea", "BaseGame/Machines"), "There is no Machines in the scene BaseGame of Tea.");
  EXPECT_EQ(told("Tea", "Bonus"), "Tea has no such scene, but these: BaseGame");
  EXPECT_EQ(told("Coffee", "BaseGame"), "There is no game Coffee. ./play --games lists them all, with their titles.");
}

#include "PlayedGame.h"

#include <fmt/format.h>

namespace Games::Shared {

static const Registered<TestReels> registeredTestReels;

// A scene with reels, with flows named "pre", "post" and "wins", and with a manager that tells it of replies.
static constexpr char reelScene[] = R"({ "children": [ $GAME { "name": "$NAME",
  "components": [
    { "Games.Shared.TestReels": {} },
    { "Games.Shared.ReelSceneController": { "sceneName": "$NAME", "featureName": "$LOCATION", "reelController": ".",
        "preSpinDelay": "pre ", "postSpinDelay": "post ", "winCycleDelay": "wins ",
        "transitionInDelay": "intro ", "transitionOutDelay": "outro " $MORE } },
    { "Games.Shared.AllDataForwardedListenersHolder": { "listeners": [ "." ] } },
    { "Games.Shared.DataForwardingManager": { "allDataForwardedListeners": "." } } ],
  "children": [
    { "name": "pre ", "components": [ { "Games.Shared.TestStep": { "finishesAtOnce": true } } ] },
    { "name": "post ", "components": [ { "Games.Shared.TestStep": { "finishesAtOnce": true } } ] },
    { "name": "intro ", "components": [ { "Games.Shared.TestStep": {} } ] },
    { "name": "outro ", "components": [ { "Games.Shared.TestStep": {} } ] },
    { "name": "wins ", "components": [ { "Games.Shared.TestStep": {} } ] } ] } ] })";

static constexpr char game[] = R"({ "name": "Game", "components": [
    { "Games.Shared.FeatureNameDataForwarder": {} },
    { "Games.Shared.DataForwardingManager": { "dataForwarderHolders": [ "." ] } },
    { "Games.Shared.LoadedScenesManager": { "thisScene": "../BaseGame",
        "scenesToLoad": [ "BaseGame", "FreeGames", "Sky" ],
        "scenesByGame": [ { "gameName": "Base", "sceneName": "BaseGame" } ],
        "additionalScenesByGame": [ { "gameName": "FreeGames", "sceneName": "Sky" } ] } },
    { "Games.Shared.GameLocationManager": {} },
    $TRANSITIONS
    { "Games.Shared.GameController": { "loadedScenesManager": ".", "featureNameForwarder": "." $CONTROLLER } } ] },)";

static constexpr char sky[] = R"({ "children": [ { "name": "Sky", "components": [
    { "Games.Shared.ContentScene": { "sceneName": "Sky" } } ] } ] })";

static std::string Fill(std::string text, const std::vector<std::pair<const char*, std::string>>& values) {
  for (const auto& [name, value] : values) {
    for (size_t at; (at = text.find(name)) != text.npos;) text.replace(at, std::strlen(name), value);
  }
  return text;
}

PlayedGame::PlayedGame(bool withTransitions)
    : baseGame(
          Fill(reelScene, {{"$GAME", game},
                           {"$TRANSITIONS", withTransitions ? R"({ "Games.Shared.TransitionController": {} },)" : ""},
                           {"$CONTROLLER", withTransitions ? R"(, "transitionController": ".")" : ""},
                           {"$NAME", "BaseGame"},
                           {"$LOCATION", "Base"},
                           {"$MORE", R"(, "featureNameForwarder": "../Game")"}})),
      freeGames(Fill(reelScene, {{"$GAME", ""},
                                 {"$NAME", "FreeGames"},
                                 {"$LOCATION", "FreeGames"},
                                 {"$MORE", R"(, "startAutoPlay": true)"}})),
      bundle("game",
             {{"BaseGame.scene.json", baseGame}, {"FreeGames.scene.json", freeGames}, {"Sky.scene.json", sky}}) {}

void PlayedGame::Load() {
  EXPECT_TRUE(IGameLayer::Instance()->Load("TestGame", {}));
  Frames(3);
}

void PlayedGame::Open(const std::string& machineInfo) {
  Load();
  EXPECT_EQ(Server().TakeRequests(), "machine/info");
  Server().Send(R"({"command":"machine/info","requestId":"info","data":{"machineId":"TestGame","machineInfo":)" +
                machineInfo + "}}");
  Diary();
}

void PlayedGame::Play() {
  EXPECT_TRUE(Game().PerformPlay({}, false));
  TestStep::diary += "play: ";
  Server().TakeRequests();
}

void PlayedGame::Answer(const std::string& next, const std::string& place) {
  Server().Send(fmt::format(R"({{"command":"machine/spin","requestId":"{}","data":{{"spinResult":{{
      "Location":{{"Game":"{}"}},"NextLocation":{{"Game":"{}"}}}}}}}})",
                            ++requestId, place, next));
}

std::string PlayedGame::Shown() {
  std::string shown;
  for (const char* name : {"BaseGame", "FreeGames", "Sky"}) {
    const SceneObject* scene = Scenes::Instance().Find(name);
    if (scene && scene->Child(name)->Active()) shown += (shown.empty() ? "" : " ") + std::string(name);
  }
  return shown;
}

}  // namespace Games::Shared

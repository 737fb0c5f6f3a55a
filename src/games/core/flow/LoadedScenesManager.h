#pragma once

#include "engine/Engine.h"
#include "games/core/flow/scenes/IGameScene.h"

namespace Games::Shared {

// The scenes that a game consists of: which there are, which location each one shows, and which others are shown along
// with a location. Tells when all of them are ready, and when they are gone again.
class LoadedScenesManager : public Component {
 public:
  struct SceneByGameName {
    std::string gameName;  // a location
    std::string sceneName;
    void Describe(Fields& fields) { fields(NAMED(gameName, sceneName)); }
  };
  using ScenesByName = std::map<std::string, Ref<IScene>>;  // by their names

  void Describe(Fields& fields) override;

  // The scene that the game starts from. Says so when none is set.
  Ref<IScene> GameControllerScene() const;
  // A location is shown by the scene of its name, unless scenesByGame says otherwise. Empty when it is not loaded.
  Ref<IScene> GetScene(const std::string& location) const;
  // Whether the game can play there: a scene shows the location, or a feature within one bears its name.
  bool Knows(const std::string& location) const;
  std::vector<Ref<IScene>> GetAdditionalScenes(const std::string& location) const;

  void RegisterLoadingScenes(const ScenesByName& scenes);
  // Leaves alone what belongs to the location, and the given scenes.
  void HideAllScenes(const std::string& location, const std::vector<Ref<IScene>>& scenesToIgnore);
  // All but the scene that the game started from, one after another.
  void UnloadAllScenes();

  Event<> AllScenesLoaded;
  Event<> UnloadScenesEvent;  // unloading begins
  Event<> AllScenesUnloadedEvent;

  Ref<IScene> thisScene;
  std::vector<std::string> scenesToLoad;
  std::vector<SceneByGameName> scenesByGame;
  std::vector<SceneByGameName> additionalScenesByGame;

 private:
  void SceneInitializedHandler(IServerInitializedScene& scene);
  void SceneUnloadedHandler(const std::string& name);
  void UnloadNextScene();

  ScenesByName loadedScenes;
  size_t scenesInitialized = 0;
  std::vector<std::string> scenesToUnload;
};

}  // namespace Games::Shared

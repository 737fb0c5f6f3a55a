#include "LoadedScenesManager.h"

#include "games/core/TellEach.h"
#include "games/core/flow/features/FeatureOnSpinSceneController.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<LoadedScenesManager> registeredLoadedScenesManager;

void LoadedScenesManager::Describe(Fields& fields) {
  fields(NAMED(thisScene, scenesToLoad, scenesByGame, additionalScenesByGame));
}

Ref<IScene> LoadedScenesManager::GameControllerScene() const {
  if (!thisScene) Platform::Log::Error("You Must hook up a scene to the Loaded Scenes Manager.");
  return thisScene;
}

Ref<IScene> LoadedScenesManager::GetScene(const std::string& location) const {
  std::string name = location;
  for (const SceneByGameName& entry : scenesByGame) {
    if (entry.gameName == location) name = entry.sceneName;
  }
  const auto found = loadedScenes.find(name);
  return found == loadedScenes.end() ? nullptr : found->second;
}

bool LoadedScenesManager::Knows(const std::string& location) const {
  if (GetScene(location)) return true;
  const auto plays = [&](const auto& entry) {
    const SceneObject* scene = Scenes::Instance().Find(entry.first);
    return scene && (std::ranges::any_of(scene->AllBelow<IFeature>(true),
                                         [&](const auto* each) { return each->FeatureName() == location; }) ||
                     std::ranges::any_of(scene->AllBelow<FeatureOnSpinSceneController>(true),
                                         [&](const auto* each) { return each->associatedFeatureName == location; }));
  };
  return !location.empty() && std::ranges::any_of(loadedScenes, plays);
}

std::vector<Ref<IScene>> LoadedScenesManager::GetAdditionalScenes(const std::string& location) const {
  std::vector<Ref<IScene>> scenes;
  for (const SceneByGameName& entry : additionalScenesByGame) {
    const auto found = loadedScenes.find(entry.sceneName);
    if (entry.gameName == location && found != loadedScenes.end()) scenes.push_back(found->second);
  }
  return scenes;
}

void LoadedScenesManager::RegisterLoadingScenes(const ScenesByName& scenes) {
  loadedScenes = scenes;
  scenesInitialized = 0;
  for (const auto& [name, scene] : scenes) {
    if (const auto waiting = scene.As<IServerInitializedScene>()) {
      waiting->OnSceneInitialized.AddUnique(this, &LoadedScenesManager::SceneInitializedHandler);
    } else {
      ++scenesInitialized;
    }
  }
  if (scenesInitialized == loadedScenes.size()) AllScenesLoaded();
}

void LoadedScenesManager::SceneInitializedHandler(IServerInitializedScene& scene) {
  scene.OnSceneInitialized.Remove(this, &LoadedScenesManager::SceneInitializedHandler);
  if (++scenesInitialized == loadedScenes.size()) AllScenesLoaded();
}

void LoadedScenesManager::HideAllScenes(const std::string& location, const std::vector<Ref<IScene>>& scenesToIgnore) {
  std::vector<Ref<IScene>> kept = GetAdditionalScenes(location);
  kept.insert(kept.end(), scenesToIgnore.begin(), scenesToIgnore.end());
  std::vector<Ref<IScene>> hidden;
  for (const auto& [name, scene] : loadedScenes) {
    if (!std::count(kept.begin(), kept.end(), scene)) hidden.push_back(scene);
  }
  TellEach(hidden, "HideScene", [](IScene& scene) { scene.HideScene(); });
}

void LoadedScenesManager::UnloadAllScenes() {
  HideAllScenes("", {});
  UnloadScenesEvent();
  const std::string mainScene = thisScene ? thisScene->SceneName() : "";
  for (const auto& [name, scene] : loadedScenes) {
    if (name != mainScene) scenesToUnload.push_back(name);
  }
  Scenes::Instance().SceneUnloaded.AddUnique(this, &LoadedScenesManager::SceneUnloadedHandler);
  UnloadNextScene();
}

void LoadedScenesManager::UnloadNextScene() {
  while (!scenesToUnload.empty() && !Scenes::Instance().Find(scenesToUnload.front())) {
    scenesToUnload.erase(scenesToUnload.begin());
  }
  if (!scenesToUnload.empty()) return Scenes::Instance().Unload(scenesToUnload.front());
  Scenes::Instance().SceneUnloaded.Remove(this, &LoadedScenesManager::SceneUnloadedHandler);
  loadedScenes.clear();
  AllScenesUnloadedEvent();
}

void LoadedScenesManager::SceneUnloadedHandler(const std::string& name) {
  if (!scenesToUnload.empty() && name == scenesToUnload.front()) UnloadNextScene();
}

}  // namespace Games::Shared

/*
 * Keeps the list of scenes below the world's root and a queue of requests. Load only notes a
 * request, while Unload takes the scene away at once and leaves just its event to FinishRequests,
 * which works through the queue in order.
 */
#include "Scenes.h"

#include <algorithm>

#include "World.h"
#include "engine/assets/Bundle.h"

namespace Engine {

Scenes& Scenes::Instance() { return World::Instance().scenes; }

bool Scenes::Load(const std::string& name) {
  if (!Bundle::HasScene(name)) return false;
  requests.push_back({name, true});
  return true;
}

void Scenes::Unload(const std::string& name) {
  SceneObject* scene = Find(name);
  if (!scene) return;
  // Once it is off the list, Find no longer returns it and Create makes a new scene of that name.
  std::erase(scenes, Ref<SceneObject>(scene));
  scene->Destroy();
  requests.push_back({name, false});
}

SceneObject& Scenes::Create(const std::string& name) {
  if (SceneObject* existing = Find(name)) return *existing;
  SceneObject& scene = World::Instance().Root().AddChild(name);
  scenes.push_back(&scene);
  return scene;
}

SceneObject* Scenes::Find(std::string_view name) const {
  const auto found = std::find_if(scenes.begin(), scenes.end(),
                                  [&](const Ref<SceneObject>& scene) { return scene && scene->name == name; });
  return found == scenes.end() ? nullptr : found->Get();
}

void Scenes::FinishRequests() {
  // The queue is emptied first, so requests made by event handlers wait for the next call.
  for (const Request& request : std::exchange(requests, {})) {
    if (request.loads) Bundle::LoadScene(request.name, Create(request.name));
    (request.loads ? SceneLoaded : SceneUnloaded)(request.name);
  }
}

}  // namespace Engine

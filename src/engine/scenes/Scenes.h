#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Event.h"
#include "engine/objects/Ref.h"

namespace Engine {

class SceneObject;

// The loaded scenes, side by side. A scene is a scene object below the world's root, and its root objects stand below
// it. Loading and unloading take effect on the next frame, and the events tell when they are done:
//
//   Scenes::Instance().SceneLoaded.Add(this, &GameLayer::SceneLoadedHandler);
//   Scenes::Instance().Load("BaseGame");
class Scenes {
 public:
  static Scenes& Instance();

  // From whichever loaded bundle has a scene of that name. False when none has.
  bool Load(const std::string& name);
  void Unload(const std::string& name);
  // An empty scene, or the one that has that name already.
  SceneObject& Create(const std::string& name);
  // Nullptr when no such scene is loaded.
  SceneObject* Find(std::string_view name) const;

  Event<const std::string&> SceneLoaded;
  Event<const std::string&> SceneUnloaded;

 private:
  friend class World;
  void FinishRequests();

  struct Request {
    std::string name;
    bool loads;
  };
  std::vector<Request> requests;
  std::vector<Ref<SceneObject>> scenes;
};

}  // namespace Engine

#include "StaticObjectManager.h"

namespace Games::Shared {

static const Registered<StaticObjectManager> registeredStaticObjectManager;
static const Registered<StaticObject> registeredStaticObject;

void StaticObjectManager::AddObject(SceneObject& object, const std::string& name) {
  const auto known =
      std::find_if(staticObjects.begin(), staticObjects.end(), [&](const auto& entry) { return entry.first == name; });
  if (known == staticObjects.end()) {
    staticObjects.emplace_back(name, &object);
  } else {
    known->second = &object;
  }
  OnObjectAdded(name, object);
}

void StaticObjectManager::RemoveObject(SceneObject& object, const std::string& name) {
  const std::pair<std::string, Ref<SceneObject>> entry(name, &object);
  if (std::erase(staticObjects, entry)) OnObjectRemoved(name, object);
}

Ref<SceneObject> StaticObjectManager::GetObject(const std::string& name) {
  for (const auto& [known, object] : staticObjects) {
    if (known == name) return object;
  }
  return {};
}

void StaticObjectManager::OnCreated() {
  for (const Ref<SceneObject>& object : legacy_objectReferences) {
    if (object) AddObject(*object, object->name);
  }
}

void StaticObjectManager::OnDestroyed() {
  for (const Ref<SceneObject>& object : legacy_objectReferences) {
    if (object) RemoveObject(*object, object->name);
  }
}

}  // namespace Games::Shared

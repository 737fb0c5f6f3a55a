#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// Where one scene of a game finds objects of another, by a name that they have agreed on or by what is on them:
//
//   if (const auto pot = StaticObjectManager::GetObject<CoinPot>("LeftPot")) pot->AddCoin();
//
// As a component it makes the listed objects known, each under its own name.
class StaticObjectManager : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(legacy_objectReferences)); }

  // Takes the place of an earlier object of that name.
  static void AddObject(SceneObject& object, const std::string& name);
  static void RemoveObject(SceneObject& object, const std::string& name);

  static Ref<SceneObject> GetObject(const std::string& name);
  template <class T>
  static Ref<T> GetObject(const std::string& name) {
    const Ref<SceneObject> object = GetObject(name);
    return object ? object->Get<T>() : nullptr;
  }
  // The first known object that has a T.
  template <class T>
  static Ref<T> GetObject() {
    for (const auto& entry : staticObjects) {
      if (const Ref<T> component = GetObject<T>(entry.first)) return component;
    }
    return {};
  }

  static inline Event<const std::string&, SceneObject&> OnObjectAdded;
  static inline Event<const std::string&, SceneObject&> OnObjectRemoved;

  std::vector<Ref<SceneObject>> legacy_objectReferences;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  static inline std::vector<std::pair<std::string, Ref<SceneObject>>> staticObjects;  // as they were added
};

// Makes its object known.
class StaticObject : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(staticName)); }

  std::string StaticName() const { return staticName.empty() ? Owner().name : staticName; }

  std::string staticName;

 protected:
  void OnCreated() override { StaticObjectManager::AddObject(Owner(), StaticName()); }
  void OnDestroyed() override { StaticObjectManager::RemoveObject(Owner(), StaticName()); }
};

}  // namespace Games::Shared

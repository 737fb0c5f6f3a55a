#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/media/ObjectEnabledChanged.h"

namespace Games::Shared {

// Needs objects that other scenes make known. The scene checker looks whether they are there.
class IStaticObjectUser {
 public:
  virtual ~IStaticObjectUser() = default;
  virtual std::vector<std::string> GetUsedObjectNames() const = 0;
};

// Answers like a condition of another scene. While that one isn't there, it doesn't pass.
class StaticObjectCondition : public ConditionalBase, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(conditionName)); }
  std::vector<std::string> GetUsedObjectNames() const override { return {conditionName}; }

  std::string conditionName;

 protected:
  void OnStarted() override;
  void OnDestroyed() override { SetPasses(false); }
  virtual void ObjectAdded(const std::string& name, SceneObject& object);
  virtual void ObjectRemoved(const std::string& name, SceneObject& object);
  virtual void ConditionChanged(bool conditionPasses) { SetPasses(conditionPasses); }
};

// Passes while an object is switched on: one of this scene, or one that another scene has made known. The object needs
// an ObjectEnabledChanged. Without any object it passes while it is switched on itself.
class SceneObjectActiveConditional : public ConditionalBase, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enabledChangedSceneObject, staticObjectName)); }

  bool Passes() const override;
  std::vector<std::string> GetUsedObjectNames() const override { return {StaticName()}; }

  Ref<SceneObject> enabledChangedSceneObject;
  std::string staticObjectName;

 protected:
  void OnStarted() override;
  void OnEnabled() override { Refresh(); }
  void OnDisabled() override { Refresh(); }

  virtual const std::string& StaticName() const { return staticObjectName; }
  virtual void EnabledChangedToMonitor_EnabledChanged(bool) { Refresh(); }

 private:
  IEnabled* FindWatched() const;
  void ObjectAdded(const std::string& name, SceneObject& object);
  void ObjectRemoved(const std::string& name, SceneObject& object);
  void Watch();
  void Refresh() { SetPasses(Passes()); }
};

// The same, by another field of the scene.
class StaticSceneObjectActiveConditional : public SceneObjectActiveConditional {
 public:
  void Describe(Fields& fields) override {
    SceneObjectActiveConditional::Describe(fields);
    fields(NAMED(sceneObjectName));
  }

  std::string sceneObjectName;

 protected:
  const std::string& StaticName() const override { return sceneObjectName; }
};

}  // namespace Games::Shared

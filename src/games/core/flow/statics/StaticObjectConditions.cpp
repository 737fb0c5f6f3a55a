/*
 * Makes conditions out of objects that may come and go with other scenes. Each kind subscribes to
 * the object manager when it starts and follows its object from then on. StaticObjectCondition
 * passes on the answer of another condition, while SceneObjectActiveConditional works its own
 * answer out anew through Refresh at each change. The results are handed to SetPasses.
 */
#include "StaticObjectConditions.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<StaticObjectCondition> registeredStaticObjectCondition;
static const Registered<SceneObjectActiveConditional> registeredSceneObjectActiveConditional;
static const Registered<StaticSceneObjectActiveConditional> registeredStaticSceneObjectActiveConditional;

void StaticObjectCondition::OnStarted() {
  StaticObjectManager::OnObjectAdded.Add(this, &StaticObjectCondition::ObjectAdded);
  StaticObjectManager::OnObjectRemoved.Add(this, &StaticObjectCondition::ObjectRemoved);
  // The event tells only of objects added from now on, so one that is already known is passed in
  // by hand.
  if (const auto known = StaticObjectManager::GetObject(conditionName)) ObjectAdded(conditionName, *known);
}

void StaticObjectCondition::ObjectAdded(const std::string& name, SceneObject& object) {
  IConditional* const condition = name == conditionName ? object.Get<IConditional>() : nullptr;
  if (!condition) return;
  condition->ConditionChangedEvent.AddUnique(this, &StaticObjectCondition::ConditionChanged);
  // The subscription reports changes only, so the present state has to be taken over here.
  SetPasses(condition->Passes());
}

void StaticObjectCondition::ObjectRemoved(const std::string& name, SceneObject& object) {
  if (name != conditionName) return;
  if (IConditional* const condition = object.Get<IConditional>()) {
    condition->ConditionChangedEvent.Remove(this, &StaticObjectCondition::ConditionChanged);
  }
  SetPasses(false);
}

// An object set directly goes before the name. Null means there is nothing to watch at present,
// which is allowed; an object that is there but has no IEnabled is a setup error and throws.
IEnabled* SceneObjectActiveConditional::FindWatched() const {
  const auto object =
      enabledChangedSceneObject ? enabledChangedSceneObject : StaticObjectManager::GetObject(StaticName());
  if (!object) return nullptr;
  IEnabled* const watched = object->Get<IEnabled>();
  if (!watched) throw std::logic_error("Attach an ObjectEnabledChanged to " + object->name);
  return watched;
}

bool SceneObjectActiveConditional::Passes() const {
  if (const IEnabled* const watched = FindWatched()) return watched->Enabled();
  // Reached without a watched object. With a name set the answer is no until that object arrives;
  // without a name it follows whether this component is running.
  return StaticName().empty() && Running();
}

void SceneObjectActiveConditional::OnStarted() {
  StaticObjectManager::OnObjectAdded.Add(this, &SceneObjectActiveConditional::ObjectAdded);
  StaticObjectManager::OnObjectRemoved.Add(this, &SceneObjectActiveConditional::ObjectRemoved);
  Watch();
}

// Runs at the start and again whenever the named object is added, hence AddUnique. The refresh
// comes even if nothing was found, so that the answer is settled from the beginning.
void SceneObjectActiveConditional::Watch() {
  if (IEnabled* const watched = FindWatched()) {
    watched->EnabledChanged.AddUnique(this, &SceneObjectActiveConditional::EnabledChangedToMonitor_EnabledChanged);
  }
  Refresh();
}

void SceneObjectActiveConditional::ObjectAdded(const std::string& name, SceneObject&) {
  if (name == StaticName()) Watch();
}

void SceneObjectActiveConditional::ObjectRemoved(const std::string& name, SceneObject& object) {
  if (name != StaticName()) return;
  if (IEnabled* const watched = object.Get<IEnabled>()) {
    watched->EnabledChanged.Remove(this, &SceneObjectActiveConditional::EnabledChangedToMonitor_EnabledChanged);
  }
  Refresh();
}

}  // namespace Games::Shared

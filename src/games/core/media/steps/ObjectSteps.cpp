#include "ObjectSteps.h"

#include "engine/bodies/Body.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<DelayedObjectSetActive> registeredDelayedObjectSetActive;
static const Registered<DelayedObjectArrival> registeredDelayedObjectArrival;
static const Registered<DelayedObjectToggleWithInterrupt> registeredDelayedObjectToggleWithInterrupt;
static const Registered<DelayedObjectFlash> registeredDelayedObjectFlash;
static const Registered<DelayedEnableBehaviour> registeredDelayedEnableBehaviour;
static const Registered<DelayedEnableCollider> registeredDelayedEnableCollider;
static const Registered<DelayedCloneObject> registeredDelayedCloneObject;
static const Registered<DelayedSetParentObject> registeredDelayedSetParentObject;
static const Registered<DelayedSetPosition> registeredDelayedSetPosition;
static const Registered<DelayedSetScale> registeredDelayedSetScale;
static const Registered<DelayedInvokeEvent> registeredDelayedInvokeEvent;

static void SetAllActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
  TellEach(objects, "SetActive", [active](SceneObject& object) { object.SetActive(active); });
}

void DelayedObjectSetActive::Describe(Fields& fields) {
  fields(NAMED(targetSceneObjects, enableConditionComponent, enableSceneObject, executeInInterrupt));
  fields.Formerly("doNotUse", targetSceneObjects);
}

void DelayedObjectSetActive::Perform() {
  if (!executeInInterrupt) SetActive();
  Finish();
}

void DelayedObjectSetActive::Rest() {
  if (executeInInterrupt) SetActive();
}

void DelayedObjectSetActive::SetActive() {
  const bool active = enableConditionComponent ? enableConditionComponent->Passes() : enableSceneObject;
  SetAllActive(targetSceneObjects, active);
}

void DelayedObjectArrival::SetActive() {
  auto arriving = targetSceneObjects;
  std::erase_if(arriving, [](const auto& object) { return !object || object->Active(); });
  DelayedObjectSetActive::SetActive();
  if (!GameLoadUtility::GameHasControl()) return;  // the game opens, and shows what has lain there
  TellEach(arriving, "Play", [](SceneObject& object) {
    ClipPlayer* const clips = object.Active() ? object.Get<ClipPlayer>() : nullptr;
    if (clips) clips->Play();
  });
}

void DelayedObjectToggleWithInterrupt::Describe(Fields& fields) {
  fields(NAMED(sceneObjects, enableSceneObject, interruptOnDisable));
  fields.Formerly("doNotUseTargetSceneObject", sceneObjects);
}

void DelayedObjectToggleWithInterrupt::SetActive(bool active) { SetAllActive(sceneObjects, active); }

void DelayedObjectToggleWithInterrupt::OnDisabled() {
  if (interruptOnDisable) InterruptReset(false);
}

void DelayedObjectFlash::Perform() {
  if (listOfObjectsToFlash.empty() || flashSequence.empty()) return Finish();
  StartRoutine(PlayFlashing());
}

Routine DelayedObjectFlash::PlayFlashing() {
  for (size_t i = 0; i < flashSequence.size(); ++i) {
    const float seconds = flashSequence[i].durationInSeconds;
    SetAllActive(listOfObjectsToFlash, flashSequence[i].enable);
    if (seconds > 0) co_await Seconds(seconds);
  }
  Finish();
}

void DelayedObjectFlash::Rest() {
  StopRoutines();
  if (!flashSequence.empty()) SetAllActive(listOfObjectsToFlash, flashSequence.back().enable);
}

void DelayedEnableBehaviour::Perform() {
  if (!executeInInterrupt) Apply();
  Finish();
}

void DelayedEnableBehaviour::Rest() {
  if (executeInInterrupt) Apply();
}

void DelayedEnableBehaviour::Apply() {
  TellEach(behaviours, "SwitchOn", [this](Component& each) { each.SwitchOn(enableBehaviour); });
}

void DelayedEnableCollider::Rest() {
  TellEach(colliderObjects, "enable collider", [this](SceneObject& object) {
    if (Body* body = object.Get<Body>()) {
      body->isSolid = enable;
    } else if (Collider2D* collider = object.Get<Collider2D>()) {
      collider->SwitchOn(enable);
    }
  });
}

void Placement::Apply(SceneObject& object) const {
  object.localPosition = position;
  object.SetLocalAngles(rotation);
  object.localScale = scale;
}

void DelayedCloneObject::Describe(Fields& fields) {
  fields(NAMED(newParentObject, objectToClone, setTransform));
  fields("position, rotation, scale", placement.position, placement.rotation, placement.scale);
}

void DelayedCloneObject::Rest() {
  if (!objectToClone || !newParentObject) return;
  SceneObject* const parent = objectToClone->Parent();  // none above a template
  SceneObject& clone = objectToClone->Copy(parent ? *parent : World::Instance().Root());
  clone.SetParent(*newParentObject, SceneObject::Keep::WorldPlacement);
  clonedObjects.push_back(&clone);
  if (setTransform) placement.Apply(clone);
}

void DelayedCloneObject::Cleanup() {
  TellEach(std::exchange(clonedObjects, {}), "Destroy", [](SceneObject& clone) { clone.Destroy(); });
}

void DelayedSetParentObject::Describe(Fields& fields) {
  fields(NAMED(newParentObject, objectsToSet, resetTransform));
  fields("position, rotation, scale", placement.position, placement.rotation, placement.scale);
}

void DelayedSetParentObject::Rest() {
  if (!newParentObject) return;
  TellEach(objectsToSet, "SetParent", [this](SceneObject& object) {
    object.SetParent(*newParentObject, SceneObject::Keep::WorldPlacement);
    if (resetTransform) placement.Apply(object);
  });
}

void AdjustStep::Perform() {
  const glm::vec3 before = Read();
  originalTransform = before;
  const glm::vec3 changed = Changed(before);
  Write({updateX ? changed.x : before.x, updateY ? changed.y : before.y, updateZ ? changed.z : before.z});
  Finish();
}

void AdjustStep::Cleanup() {
  if (originalTransform) Write(*originalTransform);
}

void DelayedSetPosition::Describe(Fields& fields) {
  AdjustStep::Describe(fields);
  fields(NAMED(offsetCurrentPosition, adjustLocalPosition));
}

glm::vec3 DelayedSetPosition::Read() const {
  return adjustLocalPosition ? transformToAdjust->localPosition : transformToAdjust->WorldPosition();
}

void DelayedSetPosition::Write(glm::vec3 value) {
  adjustLocalPosition ? void(transformToAdjust->localPosition = value) : transformToAdjust->SetWorldPosition(value);
}

glm::vec3 DelayedSetPosition::Changed(glm::vec3 before) const {
  return offsetCurrentPosition ? before + valueModifications : valueModifications;
}

void DelayedInvokeEvent::Rest() {
  for (const AuthoredCall& call : std::vector(function)) {
    if (!call.target) continue;
    Guard(*call.target, call.operation.c_str(), [&] {
      const auto argument = call.argument.empty() ? nullptr : SceneLoader().Parse(call.argument);
      const ContentValue value(argument.get());
      if (!call.target->Call(call.operation, argument ? &value : nullptr))
        throw std::runtime_error("it has no operation " + call.operation + " that takes \"" + call.argument + "\"");
    });
  }
}

}  // namespace Games::Shared

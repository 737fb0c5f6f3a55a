#pragma once

#include "engine/input/Collider2D.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// A step that is done at once, and does its work also when it is interrupted: a flow that is cut short still leaves the
// scene as if it had run to its end. Subclasses do the work in Rest.
class EffectStep : public Step {
 protected:
  void Perform() override { Finish(); }
};

// Shows or hides objects, or lets a condition decide.
class DelayedObjectSetActive : public Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<SceneObject>> targetSceneObjects;
  Ref<IConditional> enableConditionComponent;
  bool enableSceneObject = false;
  bool executeInInterrupt = true;

 protected:
  void Perform() override;
  void Rest() override;
  virtual void SetActive();
};

// An object that is new plays its clip as it is shown. What has been there before lies still, also when the player
// comes back to the scene.
class DelayedObjectArrival final : public DelayedObjectSetActive {
 protected:
  void SetActive() override;
};

// Shows or hides objects until somebody interrupts it. It never ends by itself, and keeps a list of steps from ending.
class DelayedObjectToggleWithInterrupt : public Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<SceneObject>> sceneObjects;
  bool enableSceneObject = false;
  bool interruptOnDisable = false;

 protected:
  void Perform() override { SetActive(enableSceneObject); }
  void Rest() override { SetActive(!enableSceneObject); }
  void OnDisabled() override;

 private:
  void SetActive(bool active);
};

// Lets objects flash: bulbs, arrows, a prize.
class DelayedObjectFlash : public Step, public virtual ICleanup {
 public:
  struct EnabledDuration {
    bool enable = false;
    float durationInSeconds = 0;
    void Describe(Fields& fields) { fields(NAMED(enable, durationInSeconds)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(listOfObjectsToFlash, flashSequence)); }
  void Cleanup() override { Rest(); }

  void ClearListOfSceneObjects() { listOfObjectsToFlash.clear(); }
  void AddSceneObjectToFlash(const Ref<SceneObject>& object) { listOfObjectsToFlash.push_back(object); }
  int GetSceneObjectFlashCount() const { return static_cast<int>(listOfObjectsToFlash.size()); }

  std::vector<Ref<SceneObject>> listOfObjectsToFlash;
  std::vector<EnabledDuration> flashSequence;  // the last one stays

 protected:
  void Perform() override;
  void Rest() override;
  virtual Routine PlayFlashing();
};

// Switches components on or off.
class DelayedEnableBehaviour : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(behaviours, enableBehaviour, executeInInterrupt)); }

  std::vector<Ref<Component>> behaviours;
  bool enableBehaviour = false;
  bool executeInInterrupt = false;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Apply();
};

// Lets objects be touched, or touches go through them. Bodies become solid, or let others fall through.
class DelayedEnableCollider final : public EffectStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enable, colliderObjects)); }

  bool enable = false;
  std::vector<Ref<SceneObject>> colliderObjects;

 protected:
  void Rest() override;
};

// Where an object stands below its parent.
struct Placement {
  glm::vec3 position{0};
  glm::vec3 rotation{0};  // in degrees
  glm::vec3 scale{1};

  void Apply(SceneObject& object) const;
};

// Puts one more copy of an object into the scene, each time.
class DelayedCloneObject final : public EffectStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<SceneObject> newParentObject;
  Ref<SceneObject> objectToClone;
  bool setTransform = true;  // else it stays where the original is seen
  Placement placement;

  std::vector<Ref<SceneObject>> clonedObjects;

 protected:
  void Rest() override;
};

// Moves objects below another one.
class DelayedSetParentObject final : public EffectStep {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> newParentObject;
  std::vector<Ref<SceneObject>> objectsToSet;
  bool resetTransform = true;
  Placement placement;

 protected:
  void Rest() override;
};

// Changes some of the three numbers of an object's place or size, until the clean-up.
class AdjustStep : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(transformToAdjust, valueModifications, updateX, updateY, updateZ));
  }
  void Cleanup() override;

  Ref<SceneObject> transformToAdjust;
  glm::vec3 valueModifications{0};
  bool updateX = false, updateY = false, updateZ = false;

 protected:
  void Perform() override;
  virtual glm::vec3 Read() const = 0;
  virtual void Write(glm::vec3 value) = 0;
  virtual glm::vec3 Changed(glm::vec3 /*before*/) const { return valueModifications; }

 private:
  std::optional<glm::vec3> originalTransform;
};

class DelayedSetPosition final : public AdjustStep {
 public:
  void Describe(Fields& fields) override;

  bool offsetCurrentPosition = false;
  bool adjustLocalPosition = true;

 protected:
  glm::vec3 Read() const override;
  void Write(glm::vec3 value) override;
  glm::vec3 Changed(glm::vec3 before) const override;
};

class DelayedSetScale final : public AdjustStep {
 public:
  DelayedSetScale() { valueModifications = glm::vec3(1); }

 protected:
  glm::vec3 Read() const override { return transformToAdjust->localScale; }
  void Write(glm::vec3 value) override { transformToAdjust->localScale = value; }
};

// Calls operations of components, such as { "target": "../Wheel", "operation": "SetSpeed", "argument": "3" }. The
// argument is written as in a clip: a text stands in quotes of its own.
class DelayedInvokeEvent final : public EffectStep {
 public:
  struct AuthoredCall {
    Ref<Component> target;
    std::string operation;
    std::string argument;
    void Describe(Fields& fields) { fields(NAMED(target, operation, argument)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(function)); }

  std::vector<AuthoredCall> function;

 protected:
  void Rest() override;
};

}  // namespace Games::Shared

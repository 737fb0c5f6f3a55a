#pragma once

#include "DelayedAnimationBase.h"

namespace Games::Shared {

// A movement whose end is known only while the game runs: chips that fly to a meter, a multiplier to its symbol.
class IProgramaticAnimation : public virtual ICleanup {
 public:
  virtual Ref<SceneObject> ObjectToAnimate() const = 0;
  virtual bool IsAnimating() const = 0;
  virtual float Duration() const = 0;  // in seconds

  // Both places in the world. Without the first the object starts where it stands.
  virtual void Initialize(glm::vec3 endPos) = 0;
  virtual void Initialize(glm::vec3 startPos, glm::vec3 endPos) = 0;
  virtual void Play() = 0;
  virtual void Stop() = 0;

  Event<> AnimationFinished;  // also when it is stopped
};

class ProgramaticAnimationBase : public Component, public virtual IProgramaticAnimation {
 public:
  virtual void SetObjectToAnimate(const Ref<SceneObject>& object) = 0;
};

// In a straight line. On the way the object grows or shrinks, and its sprite fades.
class ProgramaticAnimation : public ProgramaticAnimationBase {
 public:
  struct Vector3Range {
    glm::vec3 start{0}, end{0};
    void Describe(Fields& fields) { fields(NAMED(start, end)); }
  };
  struct FloatRange {
    float start = 1, end = 1;
    void Describe(Fields& fields) { fields(NAMED(start, end)); }
  };

  void Describe(Fields& fields) override;

  Ref<SceneObject> ObjectToAnimate() const override { return objectToAnimate; }
  void SetObjectToAnimate(const Ref<SceneObject>& object) override { objectToAnimate = object; }
  bool IsAnimating() const override { return bool(flight); }
  float Duration() const override { return duration; }

  void Initialize(glm::vec3 endPos) override { Initialize(endPos, false); }
  void Initialize(glm::vec3 startPos, glm::vec3 endPos) override { Initialize(startPos, endPos, false); }
  void Initialize(glm::vec3 endPos, bool useLocalPos);
  void Initialize(glm::vec3 startPos, glm::vec3 endPos, bool useLocalPos);

  void Play() override;
  void Stop() override { Stop(true); }
  void Cleanup() override { Snap(&Vector3Range::start); }

  Ref<SceneObject> objectToAnimate;
  float duration = 0;
  bool snapToLastFrameOnDisable = true;
  Vector3Range position;
  Vector3Range scale{glm::vec3(1), glm::vec3(1)};
  Vector3Range rotation;  // by which the object is turned when it is put to the beginning or to the end
  FloatRange fade;
  bool animateScale = true;
  bool animateRotation = true;
  bool useLocalPosition = false;
  bool debugMode = false;  // logs the way that it has taken

 protected:
  void OnDisabled() override { Stop(snapToLastFrameOnDisable); }
  void Stop(bool snapToLastFrame);

  virtual Routine AnimateObject();
  // Shows the object on its way; 1 is the end.
  void Show(glm::vec3 place, float share);
  void Finish();

  float elapsed = 0;

 private:
  void Snap(glm::vec3 Vector3Range::*side);
  void SetPosition(glm::vec3 place);

  RoutineHandle flight;
  std::string trace;
};

// In an arc that bends towards a third point.
class ProgramaticArcAnimation : public ProgramaticAnimation {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> midPoint;
  std::optional<glm::vec3> MidPoint;

 protected:
  void OnStarted() override;
  Routine AnimateObject() override;
};

// Several movements one after another, which share one way.
class ProgramaticAnimationGroup final : public ProgramaticAnimationBase {
 public:
  struct GroupInfo {
    Ref<IProgramaticAnimation> animationObjects;
    bool translate = true;  // else it happens on the spot
    void Describe(Fields& fields) { fields(NAMED(animationObjects, translate)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(animationGroup)); }

  Ref<SceneObject> ObjectToAnimate() const override { return nullptr; }
  void SetObjectToAnimate(const Ref<SceneObject>&) override {}
  bool IsAnimating() const override { return animating; }
  float Duration() const override;

  void Initialize(glm::vec3 endPos) override { ShareWay({}, endPos); }
  void Initialize(glm::vec3 startPos, glm::vec3 endPos) override { ShareWay(startPos, endPos); }
  void Play() override { StartRoutine(PlayAll()); }
  void Stop() override;
  void Cleanup() override;

  std::vector<GroupInfo> animationGroup;

 private:
  void ShareWay(std::optional<glm::vec3> startPos, glm::vec3 endPos);
  Routine PlayAll();

  bool animating = false;
};

// A step that plays one of them.
class DelayedProgramaticAnimation final : public DelayedAnimationBase {
 public:
  void Describe(Fields& fields) override;

  Ref<ProgramaticAnimationBase> programaticAnimation;
  Ref<SceneObject> objectToAnimate;  // else the one that it has
  Ref<SceneObject> endPosition;      // else the end that it has

 protected:
  bool Loop() const override { return false; }
  float Duration() const override { return programaticAnimation->Duration(); }
  bool IsPlaying() const override { return programaticAnimation->IsAnimating(); }
  bool PlayBackwards() const override { return false; }
  bool PlayAnimation() override;
  void StopAnimation() override { programaticAnimation->Stop(); }
  bool EnsureAnimationPresent() override;
  void PlayFirstFrame() override;
  void PlayLastFrame() override { programaticAnimation->Stop(); }
};

}  // namespace Games::Shared

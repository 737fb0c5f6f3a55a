#pragma once

#include "ISlamInputDetector.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/dash/Button.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/flow/statics/StaticObjectConditions.h"

// The inputs that may count as a slam. Except for the dash's own, none counts while the game has no control.
namespace Games::Shared {

// What happens to a button that a detector gives back.
enum class ButtonCleanupState { Maintain, Ignore, Enabled, Disabled };  // Maintain: as it was before

class SlamInputBlocker : public Component, public virtual ISlamInputBlocker {};

class SlamInputDetector : public Component, public virtual ISlamInputDetector {
 protected:
  // What a touch has brought about doesn't hear the rest of it: the end of a press on STOP would end that, too.
  void Listen();
  // Nor does anybody hear the same touch twice.
  void Hear();

 private:
  int heardTouch = 0;
};

// The spin button, while the reels land.
class CabinetSlamInputDetector : public SlamInputDetector {
 public:
  void Describe(Fields& fields) override;
  void Initialize() override;
  void Cleanup() override;
  void Enable(bool enable) override;
  void InvokeInputReceived() { SlamInputReceived(); }

 private:
  void SlamSpinHandler();

  bool inputEnabled = false;
};

// A button of the dash that the game takes over for it.
class DashButtonSlamInputDetector : public SlamInputDetector {
 public:
  enum class DashButtonCleanupState { Maintain, Ignore, Enabled, Disabled, Condition };

  void Describe(Fields& fields) override;
  void Initialize() override;
  void Cleanup() override;
  void Enable(bool enable) override;

  Ref<DashButtonController> dashButton;
  DashButtonCleanupState buttonCleanupState = DashButtonCleanupState::Maintain;
  ConditionObject cleanupStateCondition;
  bool clearGraphicOnRelease = true;  // else it keeps the game's look

 private:
  void ButtonPressedHandler();

  bool initialized = false;
  bool wasEnabled = false;
};

// Buttons of the game.
class ButtonSlamInputDetector : public SlamInputDetector {
 public:
  void Describe(Fields& fields) override { fields(NAMED(applicableButtons, buttonCleanupState)); }
  void Initialize() override;
  void Cleanup() override;
  void Enable(bool enable) override;

  std::vector<Ref<ButtonBase>> applicableButtons;
  ButtonCleanupState buttonCleanupState = ButtonCleanupState::Maintain;

 private:
  void ButtonPressedHandler(const std::string&);

  std::vector<std::pair<Ref<ButtonBase>, bool>> taken;  // and whether each was enabled
  bool initialized = false;
  bool inputEnabled = false;
};

// A tap on the pictures of some cameras.
class TouchScreenInputDetector : public SlamInputDetector {
 public:
  enum class MouseInputType { MouseDown, MouseUp };  // MouseUp: a frame later, when the pointer is still there

  void Describe(Fields& fields) override;
  void Initialize() override { initialized = true; }
  void Cleanup() override { initialized = false; }
  void Enable(bool enable) override;
  void AddCamera(const std::vector<Ref<Camera>>& cameras);
  void InvokeSlam() { SlamInputReceived(); }

  MouseInputType inputType = MouseInputType::MouseDown;
  int numObjectsToSortThrough = 10;  // under the pointer, in search of a blocker
  std::vector<Ref<Camera>> inputCameras;

 protected:
  void Update() override;
  virtual std::vector<Ref<Camera>> Cameras() const { return inputCameras; }

 private:
  bool PointerCounts() const;

  bool initialized = false;
  bool slamEnabled = false;
  bool validMouseDown = false;
};

// The cameras may belong to other scenes.
class StaticObjectTouchScreenInputDetector : public TouchScreenInputDetector, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override;
  std::vector<std::string> GetUsedObjectNames() const override { return staticCameraNames; }

  std::vector<std::string> staticCameraNames;

 protected:
  std::vector<Ref<Camera>> Cameras() const override;
};

// A tap anywhere, except on a blocker.
class EventSystemInputDetector : public SlamInputDetector {
 public:
  enum class InputType { MouseDown, MouseUp };

  void Describe(Fields& fields) override { fields(NAMED(inputType)); }
  void Initialize() override {}
  void Cleanup() override { inputEnabled = false; }
  void Enable(bool enable) override;

  InputType inputType = InputType::MouseDown;

 protected:
  void Update() override;

 private:
  bool inputEnabled = false;
};

// Several as one.
class MultiSlamInputDetector : public SlamInputDetector {
 public:
  void Describe(Fields& fields) override { fields(NAMED(slamInputDetectors)); }
  void Initialize() override;
  void Cleanup() override;
  void Enable(bool enable) override;

  std::vector<Ref<ISlamInputDetector>> slamInputDetectors;

 protected:
  void OnCreated() override;

 private:
  void SlamHandler() { Hear(); }
};

// One of another scene, by the name of its object. It may come later.
class StaticInputDetector : public Component, public virtual ISlamInputDetector, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(detectorName)); }
  std::vector<std::string> GetUsedObjectNames() const override { return {detectorName}; }
  void Initialize() override;
  void Cleanup() override;
  void Enable(bool enable) override;

  std::string detectorName;

 protected:
  void OnCreated() override;

 private:
  void Find();
  void Take(const Ref<ISlamInputDetector>& detector);
  void ObjectAddedHandler(const std::string& name, SceneObject& object);
  void SlamHandler() { SlamInputReceived(); }

  Ref<ISlamInputDetector> detector;
  bool initialized = false;
  bool inputEnabled = false;
};

}  // namespace Games::Shared

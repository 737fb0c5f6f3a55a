#pragma once

#include "HandSpeed.h"
#include "IWheelPointer.h"
#include "games/core/flow/IOffer.h"

namespace Games::Shared {

// Tells of presses on its object.
class MouseClickDetector : public Component, public virtual IPointerHandler {
 public:
  void OnPointerDown(const PointerEvent&) override { MouseDownEvent(); }
  void OnPointerUp(const PointerEvent&) override { MouseUpEvent(); }
  void OnDrag(const PointerEvent&) override { MouseDragEvent(); }

  Event<> MouseDownEvent;
  Event<> MouseUpEvent;
  Event<> MouseDragEvent;
};

// How a wheel is spun: its speed in degrees a second, below 0 when it turns counterclockwise.
struct SpinButtonPressedEventArgs {
  float WheelSpeed = 0;
  Shared::WheelRotation WheelRotation = Shared::WheelRotation::Clockwise;
};

// Turns what the player does into a spin. He may press a button, tap the wheel, or take hold of it and throw it; a
// wheel that he lets go of gently swings back. When he does nothing it spins by itself after a while. Once the server
// has answered, a touch stops the wheel.
//
// The wheel turns on in his hand's speed until the answer is there.
class WheelSpinButton : public Component, public virtual IOffer {
 public:
  enum class TouchState { Idle, Held, Returning, Spinning, Stopped };

  void Describe(Fields& fields) override;

  virtual void ActivateSpinButton();
  virtual void DeactivateSpinButton();
  // Seconds until it is out of the way.
  virtual float AnimateSpinButtonOut() { return 0; }
  virtual void StartAutoSpinDelay();
  virtual void StopAutoSpinDelay() { autoSpin.Stop(); }
  // The button, or the time that has run out.
  virtual void OnSpinButtonPressed();
  virtual void HandleServerResponseReceived() { wheelSlammable = true; }
  // Somebody else turns the wheel now.
  virtual void StopFixedUpdateAfterSpin() { spinButtonRotating = false; }
  virtual void ResetDummyWheelRotation();

  bool WaitsForThePlayer() const override { return inputEnabled && !spinButtonPressed; }
  SceneObject* WhatToTouch() const override { return dummyWheelObject.Get(); }
  bool SpinButtonPressed() const { return spinButtonPressed; }
  TouchState State() const { return spinButtonTouchState; }
  Shared::WheelRotation WheelRotation() const { return releasedRotation; }
  void SetWheelRotation(Shared::WheelRotation value);

  Event<const SpinButtonPressedEventArgs&> ButtonPressEvent;
  Event<float> ButtonRotatedEvent;  // the angle, from 0 to 360
  Event<> WheelGrabbedEvent;
  Event<> WheelReleasedEvent;
  Event<> ButtonSlammedEvent;
  Event<Shared::WheelRotation> WheelRotationDirectionChanged;

  Ref<SceneObject> dummyWheelObject;  // what is touched
  Ref<SceneObject> dummyWheelPivot;   // what turns; may be the wheel itself
  Ref<Camera> mainCamera;             // the main one, when there is none
  Ref<IWheelPointer> wheelPointer;
  bool allowRandomSpinDirection = false;
  float autoSpinDelayTime = 30;

 protected:
  void OnStarted() override;
  void FixedUpdate() override;
  void Update() override;

  virtual void OnWheelReleased();
  virtual void OnButtonPressed();
  virtual void UpdateManualWheelRotation();
  virtual void WheelRotationHelper(glm::vec2 toFinger);
  // Whether the camera sees the finger; if so, the wheel follows it.
  bool FollowFinger(const Camera& camera);
  // Spins the wheel as fast as the hand has left it.
  void Throw();
  void InvokeButtonPressEvent(const SpinButtonPressedEventArgs& arguments) { ButtonPressEvent(arguments); }
  void AllowTouch(bool allow) const;

  HandSpeed handSpeed;
  bool spinButtonPressed = false;
  bool spinButtonRotating = false;
  Shared::WheelRotation releasedRotation = Shared::WheelRotation::Clockwise;
  TouchState spinButtonTouchState = TouchState::Idle;
  float rotationSpeed = 0;

 private:
  void OnWheelGrabbed();
  void SpringButtonBackToNeutral();
  float PivotAngle() const;  // from -180 to 180
  void TurnPivot(float degrees);
  Routine AutoSpinDelay();

  bool inputEnabled = false;
  bool wheelSlammable = false;
  std::optional<glm::vec2> toFingerLastFrame;
  std::optional<float> pivotDefaultAngle;
  RoutineHandle autoSpin;
};

// For a wheel that is seen by several cameras.
class MultiCameraWheelSpinButton : public WheelSpinButton {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Camera>> wheelCameras;

 protected:
  void OnCreated() override;
  void UpdateManualWheelRotation() override;
};

}  // namespace Games::Shared

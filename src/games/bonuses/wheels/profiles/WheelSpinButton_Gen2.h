#pragma once

#include "../WheelSpinButton.h"
#include "Wheel_Gen2.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Turns what the player does with a wheel of this kind into a request for a spin: he taps it, throws it, presses a
// button, or does nothing for too long. The game switches this on when it is his turn, hands the request to the wheel
// and asks the server.
class WheelSpinButton_Gen2 : public Component, public virtual IOffer {
 public:
  WheelSpinButton_Gen2() { SwitchOn(false); }

  void Describe(Fields& fields) override;

  bool WaitsForThePlayer() const override { return Running(); }
  SceneObject* WhatToTouch() const override { return &wheel->Owner(); }

  Event<const SpinButtonPressedEventArgs&> ButtonPressEvent;
  Event<> WheelGrabbedEvent;
  Event<float> WheelRotatedEvent;  // the angle, from 0 to 360

  Ref<Wheel_Gen2> wheel;  // with a MouseClickDetector beside it
  Ref<ISlamInputDetector> _spinInputDetector;
  Ref<IWheelPointer> _pointerController;
  float autoSpinDelayTime = 30;
  bool allowRandomSpinDirection = false;
  float minButtonSpeed = 180, maxButtonSpeed = 360;  // of a tap
  std::vector<Ref<Camera>> touchCameras;             // the main one, unless others see the wheel

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Grab();
  void Drag();
  void Release();
  void Tap();
  void Request(float speed, bool isFalling);
  // From the wheel's middle to the finger, where a camera sees it.
  std::optional<glm::vec2> ToFinger() const;
  Routine AutoSpin();

  HandSpeed handSpeed;
  float rotationSpeed = 0;
  float previousRotation = 0;
  float turned = 0;  // in degrees, since the player took hold of it
  glm::vec2 toFingerLastFrame{0};
};

// Plays a step each time a wheel passes one of these angles, also while the player turns it: ticks, lights.
class WheelSpinAngleEventDelay : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  enum class RegisterTime { Awake, DelayCleanup };  // always, or from the step to its clean-up

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}
  void Cleanup() override;

  Ref<Wheel_Gen2> spinController;
  Ref<WheelSpinButton_Gen2> spinButton;
  DelayObject delay;
  std::vector<float> eventAngles;
  RegisterTime eventRegisterTime = RegisterTime::Awake;

 protected:
  void OnCreated() override;
  void OnDestroyed() override { Register(false); }

  void HandTurned(float angle);

 private:
  void Register(bool listen);
  void WheelPassed(float angle);
  void Hit();

  float lastSpinButtonAngle = 0;
  long lastHit = -1;  // the frame
};

}  // namespace Games::Shared

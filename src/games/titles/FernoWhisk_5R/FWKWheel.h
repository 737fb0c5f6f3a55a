#pragma once

#include "engine/bodies/Body.h"
#include "games/bonuses/wheels/WheelRotationController.h"
#include "games/core/dash/Button.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::FernoWhisk_5R {

using namespace Shared;

// Either wheel of the auction: the one that names the price of a gem, and the one that names how many games are free.
// It spins by a button or as the player has flung it, and a press stops it.
class FWKWheel : public Component, public virtual IWheel {
 public:
  void Describe(Fields& fields) override;

  // Both do nothing unless the game has control.
  void SpinWheel(int wheelIndex);
  void SpinWheel(float initialSpeed, WheelRotation rotation, int wheelIndex);
  // It stands there at once, and nobody hears of it.
  void SnapWheel(int wheelIndex);
  void ResetWheelThrowValues();

  Ref<WheelRotationController> wheelRotationController;
  Ref<TexturedDashButtonController> dashButtonController;
  Ref<ButtonBase> dashButton;
  Ref<Body> wheelPointerCollider;  // ticks on the pegs while it spins
  Ref<SceneObject> pivotPoint;
  float wheelSpinStartMinSpeed = 180;
  float wheelSpinStartMaxSpeed = 360;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Spin(float initialSpeed, WheelRotation rotation, int wheelIndex);
  void DrawSpeed();
  void ResetWheelElements();
  void AllowTicks(bool allow);
  void RequestSlamButton();
  void RemoveSlamButtonEvents();
  void OnDashSpinSlammed();
  void OnButtonSpinSlammed(const std::string&) { OnDashSpinSlammed(); }
  void OnWheelSpinComplete();

  float wheelSpeed = 0;
  Shared::WheelRotation wheelRotation = WheelRotation::Clockwise;
  glm::quat pivotResetRotation{1, 0, 0, 0};
};

// Turns it, with a sound that fades away as it slows down.
class FWKWheelRotationController : public WheelRotationController {
 public:
  void Describe(Fields& fields) override;

  // Stops are counted in either direction: -3 is the third wedge from the end.
  void Spin(int stopIndex, float initialSpeed, WheelRotation rotation, bool enableCreep) override;

  Ref<AudioHolder> wheelSpinAudioHolder;

 protected:
  void ChangeStates(SpinState newState, bool fireWheelSpinComplete) override;

 private:
  Routine FadeSound();
};

// Clicks when the pointer on its object passes a peg, but not so often that it rattles.
class FWKWheelClickController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pointerAudioDelay, minTimeBetweenClicks)); }

  DelayObject pointerAudioDelay;
  float minTimeBetweenClicks = 0.25f;

 protected:
  void OnStarted() override;

 private:
  void PegTouched(Body&);

  std::optional<double> timeSinceLastClick;  // when that was
};

}  // namespace Games::FernoWhisk_5R

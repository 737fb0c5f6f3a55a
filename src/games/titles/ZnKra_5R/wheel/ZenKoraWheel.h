#pragma once

#include "engine/bodies/Body.h"
#include "games/bonuses/wheels/Wheel.h"
#include "games/bonuses/wheels/profiles/Wheel_Gen2.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

// The wheel, the hand that spins it and the pointer that clicks on its pegs.
namespace Games::ZnKra_5R {

using namespace Shared;

class ZenKoraWheelPointer;

// Spins the wheel whenever the player lets go of it, however gently.
class ZenKoraWheelSpinButton : public WheelSpinButton {
 public:
  void Describe(Fields& fields) override;

  void ActivateSpinButton() override;
  float GetRotationSpeed() const { return rotationSpeed; }

  std::vector<Ref<Camera>> camerasToCheck;  // when the main one doesn't see the finger
  Ref<ZenKoraWheelPointer> zenKoraPointer;

 protected:
  void OnWheelReleased() override;
  void UpdateManualWheelRotation() override;
};

// Clicks at each peg between the wedges. Its light flares up there and fades until the next one.
class ZenKoraWheelPointer : public Component {
 public:
  void Describe(Fields& fields) override;

  void EnablePointerCollider(bool enable);
  void PlayPointerSound();

  Ref<SceneObject> spinningAssets;
  Ref<ZenKoraWheelSpinButton> wheelSpinButton;
  Ref<SpriteRenderer> pointerGlow;
  DelayObject wheelClickSound;
  std::vector<Ref<SceneObject>> pegs;

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void Update() override;

 private:
  void WheelSpun(const SpinButtonPressedEventArgs&);
  Routine FollowWedgesSoon();
  float Rotation() const;

  float anglePerWedge = 1;
  float currentRotation = 0;  // of the wheel, in degrees, so that there is a peg at 0
  bool useDynamicGlow = false;
  float pointerAlpha = 0;  // before that
};

// Waits until the wheel knows where it stops and has become slower than that: time to hold one's breath.
class DelayedWheelSlowdown : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wheel, speed)); }

  Ref<Wheel_Gen2> wheel;
  float speed = 0;  // in degrees a second

 protected:
  Routine DelayForTime() override;
};

// The other design of the wheel: it may creep over a few wedges in the end, and leaves the summary to the game.
class ZenKoraWheel : public Wheel {
 public:
  void Describe(Fields& fields) override;

  WheelBonusSlam GetWheelSlamState() const override { return WheelBonusSlam::SlamWheel; }

  bool allowCreep = false;

 protected:
  bool MayTease() const override { return allowCreep; }
  Routine HandleWheelSummary(bool skipWedgeDisplay) override;
};

class ZenKoraWheelRotationController : public WheelRotationController {};

}  // namespace Games::ZnKra_5R

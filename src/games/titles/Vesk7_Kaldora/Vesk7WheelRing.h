#pragma once

#include "games/bonuses/wheels/WheelRing.h"

// A wheel that somebody has cut badly: no two neighbours are of the same size.
namespace Games::Vesk7_Kaldora {

// A piece of it. One that brings free games may grow in a way of its own, WedgeGrow_FGLeft.
class Vesk7WheelSegment : public Shared::NumberedWheelSegment {
 public:
  void Describe(Fields& fields) override;

  void PlayWedgeGrow() override;
  void SnapWedgeGrow() override;

  float normalizedWedgeAngle = 1 / 22.0f;  // how wide it is, in turns

 private:
  const char* GrowClip() const;
};

// Turns to an angle instead of the number of a wedge.
class Vesk7WheelRotationController : public Shared::WheelRotationController {
 public:
  using WheelRotationController::Spin;
  virtual void Spin(float stopAngle, float initialSpeed, Shared::WheelRotation rotation, bool enableCreep);

 protected:
  void SetupCoastState(int stopIndex, Shared::WheelRotation rotation) override;

 private:
  float stopAngle = 360;
};

// Knows where each piece begins.
class Vesk7WheelRing : public Shared::WheelRing {
 public:
  // How far the wheel has turned when that wedge is at the pointer.
  virtual float GetStopAngle(int stopIndex) const;

  void SpinWheel(float initialSpeed, Shared::WheelRotation rotation, bool enableTeasing) override;
  void SnapWheel() override { RotateWheel(GetStopAngle(SegmentOffset)); }
  using WheelRing::SlamWheel;
  virtual void SlamWheel(bool fireWheelSpinComplete) { wheelRotationController->Slam(fireWheelSpinComplete); }
};

}  // namespace Games::Vesk7_Kaldora

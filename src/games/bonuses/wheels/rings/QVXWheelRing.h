#pragma once

#include "QVXWheelSegment.h"

namespace Games::SharedBonuses::QVX {

// How a ring turns, for each type of wheel.
class WheelSpinInfo : public Shared::WheelSpinInfo {
 public:
  void Describe(Fields& fields) override;

  void SetupFor(WheelType wheelType);

  WheelTypeSpecificInfo addInfo, buildInfo, addAndMultiplyInfo;
};

// A ring of glass. It says where it is by clicks and by the light in the piece at the pointer, and dims all but the one
// on which it has stopped.
class QVXWheelRing : public WheelRing, public virtual IQVXAudioUser {
 public:
  void Describe(Fields& fields) override;
  void SetAudioPlayer(Ref<QVXAudioPlayer> player) override;

  // It runs until UpdateSpin, because the server has yet to say where it stops.
  void SpinWheel(float initialSpeed, WheelRotation rotation, bool enableTeasing) override;
  virtual void UpdateSpin() { wheelRotationController->UpdateSpin(SegmentOffset); }
  bool IsSpinning() const { return wheelRotationController->State() != SpinState::Stopped; }

  // For the piece at the pointer, while the ring turns. True when it creeps towards one of its best values.
  bool PerformSegmentAtPointerEffects(bool dingOnly) override;
  bool CheckAudioAnticipation(std::int64_t segmentValue) override;
  virtual void BlinkSegmentAtPointerThreeTimes(int numberOfBlinks, float singleBlinkDuration);
  // One after another, from the far side to the one that has won.
  virtual Routine DimNonWinningSegments();
  void SetBrightness(SegmentBrightness level);
  void SetSegmentValueActive(bool valueActive);

  Ref<QVXParametersForwarder> qvxParametersForwarder;
  WheelRingValues ring = WheelRingValues::InnerWheelRing;
  float secondsBetweenSegmentsDimming = 0.1f;
  float segmentDingProximityThreshold = 0.7f;

 protected:
  void OnStarted() override;
  std::string ValueText(size_t segment, std::int64_t) const override {
    return qvxParametersForwarder->CurrentData().TextOf(ring, segment);
  }

 private:
  static constexpr int count = 12;
  static constexpr float SEGMENT_WEDGE_ANGLE = 30;

  QVXWheelSegment& Segment(int index) const;
  // How far it has yet to go to the pointer when the ring turns clockwise, from -180 to 180.
  float OffsetOf(int segment) const;

  WheelRotation rotationDirection = WheelRotation::Clockwise;
};

}  // namespace Games::SharedBonuses::QVX

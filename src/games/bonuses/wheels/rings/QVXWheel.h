#pragma once

#include "QVXWheelRing.h"

namespace Games::SharedBonuses::QVX {

// The three rings as one wheel. The middle one turns against the others. How each of them turns says that they stop
// from the inside out.
class QVXWheel : public Component, public virtual IQVXAudioUser {
 public:
  void Describe(Fields& fields) override;

  void DisplayValues(bool enable, bool displayInstantly);
  void ResetWheelsRotation();
  // The player turns them by hand, and hears them click.
  void OnWheelRotationChanged(float angle);
  void SpinWheels(float initialSpeed, WheelRotation rotation);
  // The server has said where they stop.
  void SignalDataAvailable();
  // Those that still turn stand where they would have stopped.
  void SnapWheels();
  // They stand, and nobody hears of it.
  void CancelSpin();
  bool IsSpinning() const { return outerRing->IsSpinning(); }

  void DimNonWinningSegments(WheelRingValues ring);
  void BlinkSegmentAtPointerThreeTimes(WheelRingValues ring);
  void SetBrightness(WheelRingValues ring, SegmentBrightness level) { Ring(ring).SetBrightness(level); }
  // Only one of them shows what passes the pointer.
  void Watch(std::optional<WheelRingValues> ring) { activeWheel = ring; }
  void SetWheelSegmentValueActive(bool valueActive, WheelRingValues ring) {
    Ring(ring).SetSegmentValueActive(valueActive);
  }

  Event<WheelRingValues> WheelSpinComplete;
  Event<> AllWheelValuesVisible;

  Ref<SceneObject> wheelParentObject;
  Ref<QVXWheelRing> innerRing, middleRing, outerRing;
  int timesToBlinkWinningSegment = 3;
  float segmentBlinkDuration = 1;
  Ref<QVXParametersForwarder> qvxParametersForwarder;

 protected:
  void OnCreated() override;
  void OnStarted() override { wheelParentObject->SetActive(true); }
  void FixedUpdate() override;

 private:
  static constexpr WheelRingValues all[] = {WheelRingValues::InnerWheelRing, WheelRingValues::MiddleWheelRing,
                                            WheelRingValues::OuterWheelRing};

  QVXWheelRing& Ring(WheelRingValues ring) const;
  Routine RevealValues();
  void PlayAniticipationSound(bool play);

  std::optional<WheelRingValues> activeWheel;
  bool anticipationSoundPlaying = false;
};

// Sparks that run around the ring whose value counts now.
class QVXSegmentChaser : public Component, public virtual IQVXAudioUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(system)); }

  virtual void ActivateChaser();
  virtual void DeactivateChaser() { system->Stop(); }

  Ref<ParticleSystem> system;

 protected:
  void OnDisabled() override;
};

class QVXSegmentChaserController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(innerChaser, middleChaser, outerChaser)); }

  // The others go out.
  void Activate(WheelRingValues ring);
  void DeactivateAllChasers();

  Ref<QVXSegmentChaser> innerChaser, middleChaser, outerChaser;
};

}  // namespace Games::SharedBonuses::QVX

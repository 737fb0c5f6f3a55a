/*
 * Drives three rings together and passes values, turns by hand, spins and stops on to them.
 * SpinWheels sets them going without a stop, and SignalDataAvailable later gives each its stop
 * index. The end of a ring's spin is raised as WheelSpinComplete with the name of that ring.
 * FixedUpdate lights and sounds only the ring chosen by Watch, which SpinWheels sets to the inner
 * one.
 */
#include "QVXWheel.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXWheel> registeredQVXWheel;
static const Registered<QVXSegmentChaser> registeredQVXSegmentChaser;
static const Registered<QVXSegmentChaserController> registeredQVXSegmentChaserController;

void QVXWheel::Describe(Fields& fields) {
  fields(NAMED(wheelParentObject, innerRing, middleRing, outerRing, timesToBlinkWinningSegment, segmentBlinkDuration,
               qvxParametersForwarder));
}

void QVXWheel::OnCreated() {
  for (const WheelRingValues ring : all) {
    // The ring has to know which one it is, because its texts and its anticipation depend on it.
    Ring(ring).ring = ring;
    Ring(ring).WheelSpinComplete.Add({this, [this, ring] { WheelSpinComplete(ring); }});
  }
}

QVXWheelRing& QVXWheel::Ring(WheelRingValues ring) const {
  // The order must match the numbers of WheelRingValues, since the value itself is the index.
  const Ref<QVXWheelRing> rings[] = {innerRing, middleRing, outerRing};
  return *rings[static_cast<size_t>(ring)];
}

// The values

void QVXWheel::DisplayValues(bool enable, bool displayInstantly) {
  // Only showing can be gradual. Hiding is done at once, whatever displayInstantly says.
  if (enable && !displayInstantly) {
    StartRoutine(RevealValues());
    return;
  }
  for (const WheelRingValues ring : all) {
    Ring(ring).DisplayValuesInstantly(qvxParametersForwarder->CurrentData()[ring].Values, enable, false);
  }
}

Routine QVXWheel::RevealValues() {
  float seconds = 0;
  for (const WheelRingValues ring : all) {
    // The three reveals start together without a wait between them, and the time kept is that of
    // the outer ring, the last in the list.
    seconds = Ring(ring).DisplayValues(qvxParametersForwarder->CurrentData()[ring].Values, true, false);
  }
  co_await Seconds(seconds);
  AllWheelValuesVisible();
}

// The spin

void QVXWheel::ResetWheelsRotation() {
  for (const WheelRingValues ring : all) Ring(ring).ResetWheelRotation();
}

void QVXWheel::OnWheelRotationChanged(float angle) {
  innerRing->RotateWheel(angle);
  middleRing->RotateWheel(-angle);
  outerRing->RotateWheel(angle);
  // With true the pieces click but do not light up, and this works though no spin is running.
  outerRing->PerformSegmentAtPointerEffects(true);
}

void QVXWheel::SpinWheels(float initialSpeed, WheelRotation rotation) {
  const WheelRotation against =
      rotation == WheelRotation::Clockwise ? WheelRotation::CounterClockwise : WheelRotation::Clockwise;
  innerRing->SpinWheel(initialSpeed, rotation, false);
  // Both the sign of the speed and the direction are reversed for the middle ring. Teasing is left
  // to the outer one.
  middleRing->SpinWheel(-initialSpeed, against, false);
  outerRing->SpinWheel(initialSpeed, rotation, true);
  Watch(WheelRingValues::InnerWheelRing);
}

void QVXWheel::SignalDataAvailable() {
  for (const WheelRingValues ring : all) {
    // The offset must be set first, because UpdateSpin hands it to the rotation controller.
    Ring(ring).SegmentOffset = qvxParametersForwarder->CurrentData()[ring].StopIndex;
    Ring(ring).UpdateSpin();
  }
}

void QVXWheel::SnapWheels() {
  for (const WheelRingValues ring : all) Ring(ring).SlamWheel();
}

void QVXWheel::CancelSpin() {
  // With no ring watched, FixedUpdate returns at once and the pieces no longer react.
  Watch({});
  for (const WheelRingValues ring : all) Ring(ring).wheelRotationController->Slam(false);
}

void QVXWheel::FixedUpdate() {
  if (!activeWheel) return;
  const bool hopes = Ring(*activeWheel).PerformSegmentAtPointerEffects(false);
  if (*activeWheel == WheelRingValues::OuterWheelRing) PlayAniticipationSound(hopes);
}

// Once for each of the best values that comes near.
void QVXWheel::PlayAniticipationSound(bool play) {
  // It sounds when play changes from false to true: for false, true, true, false, true it is
  // played twice.
  if (!std::exchange(anticipationSoundPlaying, play) && play) PlayAudio(AudioType::Anticipation);
}

void QVXWheel::DimNonWinningSegments(WheelRingValues ring) {
  Ring(ring).StartRoutine(Ring(ring).DimNonWinningSegments());
}

void QVXWheel::BlinkSegmentAtPointerThreeTimes(WheelRingValues ring) {
  Ring(ring).BlinkSegmentAtPointerThreeTimes(timesToBlinkWinningSegment, segmentBlinkDuration);
}

// The sparks

void QVXSegmentChaser::ActivateChaser() {
  // OnDisabled switches this object off, so it has to be switched on again before the sparks can
  // play.
  system->Owner().SetActive(true);
  system->Play();
  PlayAudio(AudioType::ChasingFlameEffect);
}

void QVXSegmentChaser::OnDisabled() {
  system->Stop();
  system->Owner().SetActive(false);
}

void QVXSegmentChaserController::Activate(WheelRingValues ring) {
  const Ref<QVXSegmentChaser> chasers[] = {innerChaser, middleChaser, outerChaser};
  // All three are stopped first, so moving from ring to ring leaves no earlier one emitting.
  DeactivateAllChasers();
  chasers[static_cast<size_t>(ring)]->ActivateChaser();
}

void QVXSegmentChaserController::DeactivateAllChasers() {
  for (const auto& chaser : {innerChaser, middleChaser, outerChaser}) chaser->DeactivateChaser();
}

}  // namespace Games::SharedBonuses::QVX

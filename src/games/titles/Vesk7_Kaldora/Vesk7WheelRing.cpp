/*
 * Stops a wheel with wedges of unequal width at an angle. SpinWheel lets GetStopAngle add up the
 * widths before SegmentOffset and gives the result to the rotation controller, which keeps it
 * until the coast is set up. Ring, segments and controller belong together: a segment of another
 * type gives an angle of 0, and another controller makes the wheel snap instead of spin, each with
 * an error in the log.
 */
#include "Vesk7WheelRing.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::Vesk7_Kaldora {

static const Registered<Vesk7WheelSegment> registeredVesk7WheelSegment{
    "Games.Vesk7_Kaldora.WheelBonus.Scripts.Vesk7WheelSegment"};
static const Registered<Vesk7WheelRotationController> registeredVesk7WheelRotationController{
    "Games.Vesk7_Kaldora.WheelBonus.Scripts.Vesk7WheelRotationController"};
static const Registered<Vesk7WheelRing> registeredVesk7WheelRing{
    "Games.Vesk7_Kaldora.WheelBonus.Scripts.Vesk7WheelRing"};

// A piece

void Vesk7WheelSegment::Describe(Fields& fields) {
  NumberedWheelSegment::Describe(fields);
  fields(NAMED(normalizedWedgeAngle));
}

// Playing and snapping both ask here, so a slammed wedge ends in the same clip as one that grew.
// Without a player the name is WedgeGrow.
const char* Vesk7WheelSegment::GrowClip() const {
  const ClipPlayer* const animation = wedgeParent->Get<ClipPlayer>();
  return animation && animation->State("WedgeGrow_FGLeft") ? "WedgeGrow_FGLeft" : "WedgeGrow";
}

void Vesk7WheelSegment::PlayWedgeGrow() {
  if (ClipPlayer* const animation = wedgeParent->Get<ClipPlayer>()) animation->Play(GrowClip());
}

void Vesk7WheelSegment::SnapWedgeGrow() {
  Shared::AnimationExtensions::SampleAnimationWithoutPlaying(wedgeParent->Get<ClipPlayer>(), GrowClip());
}

// The way to it

void Vesk7WheelRotationController::Spin(float newStopAngle, float initialSpeed, Shared::WheelRotation rotation,
                                        bool enableCreep) {
  // Must be stored before the base spins, because SetupCoastState reads it. The index 0 passed on
  // does not choose the stop.
  stopAngle = newStopAngle;
  Spin(0, initialSpeed, rotation, enableCreep);
}

void Vesk7WheelRotationController::SetupCoastState(int stopIndex, Shared::WheelRotation rotation) {
  endAngle = stopAngle;
  WheelRotationController::SetupCoastState(stopIndex, rotation);
}

float Vesk7WheelRing::GetStopAngle(int stopIndex) const {
  float angle = 360;
  for (int i = 0; i < std::min(stopIndex, static_cast<int>(wheelSegments.size())); ++i) {
    const auto wedge = wheelSegments[static_cast<size_t>(i)].As<Vesk7WheelSegment>();
    if (!wedge) {
      Platform::Log::Error("2x Vesk 7s Kaldora requires that each wheel segment be a Vesk7WheelSegment.");
      return 0;
    }
    // Wedges are counted down from a full turn: with widths of 0.1 and 0.05 turns, index 2 gives
    // 360 - 36 - 18 = 306, and index 0 stays at 360. An index beyond the last wedge takes off all
    // widths and no more.
    angle -= wedge->normalizedWedgeAngle * 360;
  }
  return angle;
}

void Vesk7WheelRing::SpinWheel(float initialSpeed, Shared::WheelRotation rotation, bool enableTeasing) {
  if (const auto controller = wheelRotationController.As<Vesk7WheelRotationController>()) {
    return controller->Spin(GetStopAngle(SegmentOffset), initialSpeed, rotation, enableTeasing);
  }
  Platform::Log::Error(
      "2x Vesk 7s Kaldora requires that the wheel rotation controller be a Vesk7WheelRotationController.");
  // The snap comes before the report, so that whoever hears of the end finds the wheel on its
  // wedge.
  SnapWheel();  // or the player would wait for ever
  WheelSpinComplete();
}

}  // namespace Games::Vesk7_Kaldora

/*
 * Turns one ring of twelve pieces and tells from the angle of its pivot how far each piece is from
 * the pointer. SpinWheel sorts the values and picks the settings for the wheel type before it
 * starts a spin without a stop, which UpdateSpin supplies later. During the spin that distance
 * drives light, clicks and anticipation. Afterwards it finds the piece to blink, while dimming
 * goes by SegmentOffset.
 */
#include "QVXWheelRing.h"

namespace Games::SharedBonuses::QVX {

static const Registered<WheelSpinInfo> registeredWheelSpinInfo;
static const Registered<QVXWheelRing> registeredQVXWheelRing;

void WheelSpinInfo::Describe(Fields& fields) {
  Shared::WheelSpinInfo::Describe(fields);
  fields(NAMED(addInfo, buildInfo, addAndMultiplyInfo));
}

void WheelSpinInfo::SetupFor(WheelType wheelType) {
  wheelInfo = wheelType == WheelType::Add ? addInfo : wheelType == WheelType::Build ? buildInfo : addAndMultiplyInfo;
}

void QVXWheelRing::Describe(Fields& fields) {
  WheelRing::Describe(fields);
  fields(NAMED(qvxParametersForwarder, ring, secondsBetweenSegmentsDimming, segmentDingProximityThreshold));
}

void QVXWheelRing::OnStarted() {
  if (borderObjects.empty()) {
    throw std::logic_error(
        "In QVX, in the QVXDigitalGlassController, each wheel ring must have one or more Border Objects assigned.");
  }
  // The loops run to count and the angles assume 30 degrees a piece, so twelve of them must fill
  // the 360.
  if (wheelSegments.size() != count) {
    throw std::logic_error(
        "In QVX, in the QVXDigitalGlassController, each wheel ring must have exactly 12 Wheel Segments assigned.");
  }
  wheelRotationController->numberOfWheelSegments = count;
  WheelRing::OnStarted();
}

void QVXWheelRing::SetAudioPlayer(Ref<QVXAudioPlayer> player) {
  IQVXAudioUser::SetAudioPlayer(player);
  // This goes by the real number of pieces, so it does not depend on the check in OnStarted.
  for (int i = 0; i < std::ssize(wheelSegments); ++i) Segment(i).SetAudioPlayer(player);
}

QVXWheelSegment& QVXWheelRing::Segment(int index) const {
  // A bad index or a piece of another type throws here.
  return dynamic_cast<QVXWheelSegment&>(*wheelSegments.at(static_cast<size_t>(index)));
}

// It turns

void QVXWheelRing::SpinWheel(float initialSpeed, WheelRotation rotation, bool enableTeasing) {
  rotationDirection = rotation;
  // From high to low, for CheckAudioAnticipation. The values must be on the pieces by now, since
  // NumericValue is 0 until one is displayed.
  sortedWheelValues.clear();
  for (int i = 0; i < count; ++i) sortedWheelValues.push_back(Segment(i).NumericValue);
  std::ranges::sort(sortedWheelValues, std::greater());
  if (const auto info = dynamic_cast<WheelSpinInfo*>(wheelRotationController->wheelSpinInfo.Get()))
    info->SetupFor(qvxParametersForwarder->CurrentData().WheelType);
  wheelRotationController->Spin(-1, initialSpeed, rotation, enableTeasing);
}

float QVXWheelRing::OffsetOf(int segment) const {
  // With the pivot at -90, piece 3 gives -90 + 90 = 0 and is at the pointer. With the pivot at 0,
  // piece 11 gives -330, which the remainder turns into 30.
  return std::remainder(-SEGMENT_WEDGE_ANGLE * static_cast<float>(segment) - pivotPoint->LocalAngles().z, 360.0f);
}

bool QVXWheelRing::PerformSegmentAtPointerEffects(bool dingOnly) {
  static constexpr float third = SEGMENT_WEDGE_ANGLE / 3;
  if (!IsSpinning() && !dingOnly) return false;
  bool hopes = false;
  for (int i = 0; i < count; ++i) {
    QVXWheelSegment& segment = Segment(i);
    // Positive means still to come, whichever way the ring turns.
    const float offset = OffsetOf(i), ahead = rotationDirection == WheelRotation::Clockwise ? offset : -offset;
    // This is 1 at the pointer and falls to 0 at 10 degrees. At 2 degrees it is 0.8, enough for a
    // click at the default threshold of 0.7; at 4 degrees it is 0.6 and is not.
    const float nearness = std::max(0.0f, 1 - std::abs(offset) / third);
    if (!dingOnly) {
      // Pieces out to 60 degrees are set as well, though they get 0, so that a lit piece goes out
      // again if the ring moves less than 50 degrees between calls.
      if (std::abs(offset) <= 2 * SEGMENT_WEDGE_ANGLE) segment.InterpolateSegmentOverBright(nearness);
      hopes |= ahead > third && ahead <= SEGMENT_WEDGE_ANGLE && CheckAudioAnticipation(segment.NumericValue);
    }
    // Asked even when nearness is 0, because a piece must be seen away from the pointer before it
    // can click again.
    if (segment.PlayWheelDingSound(nearness, segmentDingProximityThreshold)) PlayAudio(AudioType::WheelDing);
  }
  return hopes;
}

bool QVXWheelRing::CheckAudioAnticipation(std::int64_t segmentValue) {
  // The third highest value is the limit, and equal ones count separately: with 500, 200, 200 and
  // 100 it is 200.
  return ring == WheelRingValues::OuterWheelRing && IsTeasing() && segmentValue >= sortedWheelValues.at(2);
}

// It has stopped

void QVXWheelRing::BlinkSegmentAtPointerThreeTimes(int numberOfBlinks, float singleBlinkDuration) {
  for (int i = 0; i < count; ++i) {
    if (std::abs(OffsetOf(i)) <= SEGMENT_WEDGE_ANGLE / 2)
      return Segment(i).BlinkSegmentThreeTimes(numberOfBlinks, singleBlinkDuration);
  }
}

Routine QVXWheelRing::DimNonWinningSegments() {
  // With a stop at 2 the far side is 8. The first step dims 8 twice over, the next 9 and 7, and
  // the sixth 1 and 3, so that 2 alone is left.
  const int farSide = SegmentOffset + count / 2;
  for (int step = 0; step < count / 2; ++step) {
    for (const int segment : {farSide + step, farSide - step + count})
      Segment(segment % count).SetBrightness(SegmentBrightness::FullyDim);
    co_await Seconds(secondsBetweenSegmentsDimming);
  }
}

void QVXWheelRing::SetBrightness(SegmentBrightness level) {
  for (int i = 0; i < count; ++i) Segment(i).SetBrightness(level);
}

void QVXWheelRing::SetSegmentValueActive(bool valueActive) {
  if (SegmentOffset >= 0) Segment(SegmentOffset).SetSegmentValueActive(valueActive);
}

}  // namespace Games::SharedBonuses::QVX

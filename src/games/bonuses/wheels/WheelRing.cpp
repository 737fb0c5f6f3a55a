/*
 * Draws a ring of wedges: it writes values on them, plays their clips and turns the ring. Spins
 * are passed on to wheelRotationController, whose WheelSpinComplete the ring raises again as its
 * own. Values go to the wedges by index, one by one in a coroutine or all at once, and each kind
 * of wedge decides in DisplayValue what becomes of the text. SegmentOffset must be set before
 * SpinWheel or SnapWheel, as both read it.
 */
#include "WheelRing.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<WheelSegment> registeredWheelSegment;
static const Registered<NumberedWheelSegment> registeredNumberedWheelSegment;
static const Registered<WheelRing> registeredWheelRing;

void WheelSegment::Play(const char* clip) const {
  if (ClipPlayer* animation = wedgeParent->Get<ClipPlayer>()) animation->Play(clip);
}

void WheelSegment::SnapWedgeGrow() {
  AnimationExtensions::SampleAnimationWithoutPlaying(wedgeParent->Get<ClipPlayer>(), "WedgeGrow");
}

void WheelSegment::EnableWedgeCanvas() {
  if (wedgeIndividualCanvas) wedgeIndividualCanvas->SetActive(true);
  if (wedgeGroupCanvas) wedgeGroupCanvas->SetActive(false);
}

void NumberedWheelSegment::Describe(Fields& fields) {
  WheelSegment::Describe(fields);
  fields(NAMED(number));
}

void NumberedWheelSegment::DisplayValue(const std::string& value, bool, bool, std::int64_t) {
  static constexpr const char* digits = "0123456789";
  if (!number) return;
  std::string& text = number->text;
  const size_t begin = text.find_first_of(digits);
  // Only the first run of digits is exchanged: "WIN 25 SPINS" with the value 100 becomes "WIN 100
  // SPINS". If the digits end the text, the second search gives npos and the huge count is cut off
  // at the end of the string.
  if (begin != std::string::npos) text.replace(begin, text.find_first_not_of(digits, begin) - begin, value);
}

void WheelRing::Describe(Fields& fields) {
  fields(NAMED(pivotPoint, wheelRotationController, borderObjects, wheelSegments, secondsBetweenValuesActivating));
}

void WheelRing::OnCreated() {
  // Taken before a spin can turn the pivot, as ResetWheelRotation goes back to it.
  pivotResetRotation = pivotPoint->localRotation;
  wheelRotationController->WheelSpinComplete.Add({this, [this] { WheelSpinComplete(); }});
}

void WheelRing::OnStarted() {
  if (wheelSegments.empty()) throw std::logic_error("each wheel ring must have exactly Wheel Segments assigned.");
  for (const auto& border : borderObjects) {
    Renderer* renderer = border->Get<Renderer>();
    if (!renderer) throw std::logic_error("each object assigned as a Border Object must have a renderer.");
    renderer->SwitchOn(true);
  }
}

void WheelRing::DisplayGeometry(bool enable) {
  pivotPoint->SetActive(enable);
  for (const auto& border : borderObjects) border->SetActive(enable);
  for (const auto& segment : wheelSegments) segment->DisplayGeometry(enable);
}

float WheelRing::DisplayValues(const std::vector<std::int64_t>& values, bool enable, bool outerRing) {
  if (enable && !values.empty()) {
    StartRoutine(DisplayValuesCoroutine(values, outerRing));
    // Counts the wedges, not the values: 12 wedges at 0.08334 make about a second.
    return secondsBetweenValuesActivating * static_cast<float>(wheelSegments.size());
  }
  for (const auto& segment : wheelSegments) segment->DisplayValue("", enable, false, 0);
  return 0;
}

// The values are taken by copy, since the caller's list may be gone when the routine wakes from a
// pause.
Routine WheelRing::DisplayValuesCoroutine(std::vector<std::int64_t> values, bool) {
  for (size_t i = 0; i < values.size(); ++i) {
    // The index is checked: more values than wedges throw std::out_of_range.
    wheelSegments.at(i)->DisplayValue(ValueText(i, values[i]), true, false, values[i]);
    co_await Seconds(secondsBetweenValuesActivating);
  }
}

void WheelRing::DisplayValuesInstantly(const std::vector<std::int64_t>& values, bool enable, bool) {
  for (size_t i = 0; i < values.size(); ++i) {
    wheelSegments.at(i)->DisplayValue(enable ? ValueText(i, values[i]) : "", enable, enable, enable ? values[i] : 0);
  }
}

void WheelRing::SpinWheel(float initialSpeed, WheelRotation rotation, bool enableTeasing) {
  wheelRotationController->Spin(SegmentOffset, initialSpeed, rotation, enableTeasing);
}

void WheelRing::SpinWheelForever(float initialSpeed, WheelRotation rotation) {
  wheelRotationController->SpinForever(initialSpeed, rotation);
}

// Where a spin would end.
void WheelRing::SnapWheel() {
  const auto count = static_cast<float>(wheelSegments.size());
  // The same angle as the endAngle of a spin. With 16 wedges of 22.5 degrees and an offset of 4 it
  // is 360 - 90 = 270.
  RotateWheel(wheelSegments.empty() ? 0 : 360 - 360 / count * static_cast<float>(SegmentOffset));
}

bool WheelRing::CheckAudioAnticipation(std::int64_t segmentValue) {
  // The first four values, or all if there are fewer. With 1000, 500, 200, 100 and 50 a wedge of
  // 100 passes and one of 50 does not.
  const auto best =
      sortedWheelValues.begin() + static_cast<std::ptrdiff_t>(std::min<size_t>(sortedWheelValues.size(), 4));
  return IsOuterWheel() && IsTeasing() &&
         std::any_of(sortedWheelValues.begin(), best, [=](std::int64_t value) { return segmentValue >= value; });
}

bool WheelRing::IsOuterWheel() {
  // The name is searched once and the answer kept, so a later change of name has no effect.
  if (!isOuterWheel) isOuterWheel = Owner().name.find("Outer") != std::string::npos;
  return *isOuterWheel;
}

}  // namespace Games::Shared

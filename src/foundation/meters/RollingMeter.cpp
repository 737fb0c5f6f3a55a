/*
 * Rolls a row of wheels towards an amount and scales the row to its room. SetMeter and ChangeMeter
 * only store the target and wake the meter; LateUpdate does the work, moving shown, reading the
 * wheels from it, laying the row out if the number of wheels has changed, and then showing them.
 * That order matters, since the layout needs the wheels just read. Subclasses supply the measures
 * and the drawing.
 */
#include "RollingMeter.h"

namespace Integration::ProgressiveInterface {

void RollingMeter::Describe(Fields& fields) {
  ProgressiveMeterBase::Describe(fields);
  fields(NAMED(useCommaSeparation, horizontalPositionOffset));
}

void RollingMeter::OnEnabled() {
  ProgressiveMeterBase::OnEnabled();
  isTurning = true;  // whatever it has missed
}

void RollingMeter::SetMeter(std::int64_t resetAmount) {
  // Moving shown along makes the wheels jump to the new amount, where ChangeMeter alone would let
  // them roll through its last coin.
  shown = static_cast<double>(resetAmount);
  ChangeMeter(resetAmount, 0, -1);
}

void RollingMeter::ChangeMeter(std::int64_t currentAmount, float growth, std::int64_t) {
  amount = std::max<std::int64_t>(currentAmount, 0);
  growthPerSecond = growth;
  isTurning = true;
}

// The wheels follow the amount at a distance of one coin, so that they need not wait for the next one. Beside
// quadrillions the part of a coin that a frame brings is nothing.
void RollingMeter::LateUpdate() {
  if (!CanShow()) return;
  // Since ReadWheels makes at least one wheel, an arrangedWheels of 0 is sure to differ below and
  // brings a new layout, even for a resting meter.
  if (std::exchange(arrangedRoom, Room()) != Room()) {
    arrangedWheels = 0;
    isTurning = true;
  }
  if (!isTurning) return;
  const double seconds = Clock::RealFrameTime(), held = static_cast<double>(amount);
  const double next = shown + std::max(growthPerSecond, 1.0f) * seconds;
  // With 480 shown and an amount of 500, this gives 499 at once, and the last coin then rolls at
  // one a second or faster. The nextafter keeps shown moving when a frame's step is lost in
  // rounding.
  shown = std::clamp(std::max(next, std::nextafter(shown, held)), std::max(held - 1, 0.0), held);
  whirled += FASTEST_SPIN_SPEED * seconds;
  isTurning = shown < held || FirstReadable() > 0;
  ReadWheels();
  if (std::exchange(arrangedWheels, wheels.size()) != wheels.size()) Arrange();
  ShowWheels();
}

// Counted from the right.
size_t RollingMeter::FirstReadable() const {
  size_t place = 0;
  // A growth of 250 a second goes to 25 and then 2.5, so the two wheels on the right whirl.
  for (float speed = growthPerSecond; speed > MAX_GROWTH_PER_SECOND; speed /= 10) ++place;
  return place;
}

void RollingMeter::ReadWheels() {
  const size_t firstReadable = FirstReadable();
  wheels.clear();
  for (size_t place = 0; place < firstReadable; ++place) {
    const double phase = whirled + 3.7 * static_cast<double>(place);  // each at another numeral
    wheels.insert(wheels.begin(), {static_cast<int>(std::fmod(phase, 10)), static_cast<float>(std::fmod(phase, 1))});
  }
  const double readable = shown / std::pow(10.0, firstReadable);
  auto left = static_cast<std::int64_t>(readable);
  // A wheel turns with the one to its right while that goes from 9 to 0.
  auto turned = static_cast<float>(readable - static_cast<double>(left));
  // At 99.5 both 9s are half turned, and as turned is still above 0, another round adds a leading
  // 0 half way to 1. An amount of 0 still gets one wheel.
  do {
    const int numeral = static_cast<int>(left % 10);
    wheels.insert(wheels.begin(), {numeral, turned});
    if (numeral != 9) turned = 0;
    left /= 10;
  } while (left > 0 || turned > 0);
}

bool RollingMeter::HasSeparatorAfter(size_t wheel) const {
  const size_t toTheRight = wheels.size() - 1 - wheel;
  return useCommaSeparation && toTheRight > 0 && toTheRight % DIGITS_BETWEEN_SEPARATOR == 0;
}

void RollingMeter::Arrange() {
  float width = SuffixWidth();
  for (size_t i = 0; i < wheels.size(); ++i) {
    width += horizontalPositionOffset * (WheelWidth() + (HasSeparatorAfter(i) ? SeparatorWidth() : 0));
  }
  currentScale = width > 0 ? std::min(Room() / width, 1.0f) : 1;
  Place();
  ScalingAdjusted(*this, currentScale);
}

void RollingMeter::AdjustGroupScaling(float groupScale) {
  // The meter may be resting, so the wheels are shown here and not left to LateUpdate.
  if (groupScale == currentScale || wheels.empty()) return;
  currentScale = groupScale;
  Place();
  ShowWheels();
}

void RollingMeter::Place() {
  const float stretch = horizontalPositionOffset * currentScale;
  wheelPlaces.clear();
  separatorPlaces.clear();
  float x = 0;
  for (size_t i = 0; i < wheels.size(); ++i) {
    wheelPlaces.push_back(x);
    x += WheelWidth() * stretch;
    if (!HasSeparatorAfter(i)) continue;
    separatorPlaces.push_back(x);
    x += SeparatorWidth() * stretch;
  }
  suffixPlace = x;
  const float half = (x + SuffixWidth() * currentScale) / 2;
  for (float& place : wheelPlaces) place -= half;
  for (float& place : separatorPlaces) place -= half;
  suffixPlace -= half;
  PlaceWheels();
}

}  // namespace Integration::ProgressiveInterface

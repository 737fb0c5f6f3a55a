/*
 * Makes a row of spin elements end on a given angle. The missing distance follows from where the
 * wheel starts, where it has to stop and how far the row turns by itself. It becomes an extra
 * constant turn at the front or, in the profile of one element, a part of that element.
 * AdjustForSpin() sets the direction and drops the last adjustment, so it has to come before
 * AdjustForFinalAngle().
 */
#include "WheelSpinProfiles.h"

namespace Games::Shared {

using WheelSpinProfileUtility::GetAngleAdjustment;

static const Registered<SerializedWheelSpinProfile> registeredSerializedWheelSpinProfile;
static const Registered<FinalStopAdjusmentProfile> registeredFinalStopAdjusmentProfile;

float IWheelSpinProfile::TotalAngle() const {
  float sum = 0;
  for (int i = 0; i < Count(); ++i) sum += (*this)[i].Angle();
  return sum;
}

float IWheelSpinProfile::TotalDuration() const {
  float sum = 0;
  for (int i = 0; i < Count(); ++i) sum += (*this)[i].Duration();
  return sum;
}

float WheelSpinProfileUtility::GetAngleAdjustment(float startingAngle, float finalAngle, float profileAngle,
                                                  bool clockwise) {
  const float ofProfile = std::fmod(profileAngle, 360.0f);
  // Clockwise from 90 to 30 this is 90 + 330 = 420. A profile of 800 degrees has 80 beyond its
  // full turns, so 340 are left to add: 340 + 800 = 1140, three turns and 60.
  float distance = clockwise ? startingAngle + (360 - finalAngle) : (360 - startingAngle) + finalAngle;
  while (distance < ofProfile) distance += 360;
  distance -= ofProfile;
  while (distance > 360) distance -= 360;
  return distance;
}

ConstantSpeedElement WheelSpinProfileUtility::GetAngleAdjustment(float startingAngle, float finalAngle,
                                                                 float profileAngle, bool clockwise,
                                                                 const IWheelSpinElement& copySpeedElement) {
  return ConstantSpeedElement::WithAngleAndSpeed(GetAngleAdjustment(startingAngle, finalAngle, profileAngle, clockwise),
                                                 copySpeedElement.InitialSpeed());
}

void WheelSpinProfile::AdjustForFinalAngle(float startingAngle, float finalAngle) {
  // A second adjustment replaces the first. Left in place, the old one would count in TotalAngle()
  // and be played as well.
  if (std::exchange(adjusted, true)) SpinElements.erase(SpinElements.begin());
  const auto adjustment = GetAngleAdjustment(startingAngle, finalAngle, TotalAngle(), clockwise, *SpinElements.at(0));
  SpinElements.insert(SpinElements.begin(), std::make_shared<ConstantSpeedElement>(adjustment));
}

void SerializedWheelSpinProfile::AdjustForSpin(float spinButtonSpeed, WheelRotation rotation) {
  clockwise = rotation == WheelRotation::Clockwise;
  adjustmentElement.reset();
  for (const auto& element : spinElements) element->SetupSpin(spinButtonSpeed);
}

const IWheelSpinElement& SerializedWheelSpinProfile::operator[](int index) const {
  if (adjustmentElement && index == 0) return *adjustmentElement;
  // With an adjustment in front, index 1 is the first element of the scene.
  return *spinElements.at(static_cast<size_t>(index - (adjustmentElement ? 1 : 0)));
}

void SerializedWheelSpinProfile::AdjustForFinalAngle(float startingAngle, float finalAngle) {
  // Has to go first, because TotalAngle() would include it through Count() and operator[].
  adjustmentElement.reset();
  adjustmentElement = std::make_unique<ConstantSpeedElement>(
      GetAngleAdjustment(startingAngle, finalAngle, TotalAngle(), clockwise, *spinElements.at(0)));
}

void FinalStopAdjusmentProfile::AdjustForSpin(float spinButtonSpeed, WheelRotation rotation) {
  buttonSpeed = spinButtonSpeed;
  // Not above 0 means none, so SetupSpin() keeps the element at its plain length.
  distanceAdjustment = -1;
  clockwise = rotation == WheelRotation::Clockwise;
  SetupSpin(spinButtonSpeed);
}

void FinalStopAdjusmentProfile::SetupSpin(float spinButtonSpeed) {
  storedElement.reset();
  SerializedWheelSpinElement::SetupSpin(spinButtonSpeed);
  if (distanceAdjustment <= 0) return;
  const auto variable = dynamic_cast<const VariableSpeedElement*>(storedElement.get());
  // An element of 300 degrees that lacks 60 is built again with 360, between the same speeds. The
  // arguments are worked out before the call begins, while the pointer into storedElement still
  // holds.
  SerializedWheelSpinElement::SetupSpin(
      InitialSpeed(), BasicSpinParameterType::Angle, Angle() + distanceAdjustment,
      variable ? AccelerationParameterType::FinalSpeed : AccelerationParameterType::NA,
      variable ? variable->FinalSpeed() : 0);
}

void FinalStopAdjusmentProfile::AdjustForFinalAngle(float startingAngle, float finalAngle) {
  // Angle() has to be the plain length here, which AdjustForSpin() has seen to.
  distanceAdjustment = GetAngleAdjustment(startingAngle, finalAngle, Angle(), clockwise);
  SetupSpin(buttonSpeed);
}

}  // namespace Games::Shared

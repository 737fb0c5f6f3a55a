/*
 * Works out stretches of a wheel's spin, with steady or changing speed, from whichever values are
 * given. The VariableSpeedElement factories derive the missing ones of distance, duration,
 * acceleration and initial speed, so that each element holds all four. SerializedWheelSpinElement
 * picks the factory from its two parameter types and keeps the result in storedElement.
 */
#include "WheelSpinElements.h"

namespace Games::Shared {

static const Registered<SerializedWheelSpinElement> registeredSerializedWheelSpinElement;

VariableSpeedElement VariableSpeedElement::WithInitialAndAccelerateSpeed(float initialSpeed, float acceleration,
                                                                         float duration) {
  return {GetCurrentDistance(initialSpeed, duration, acceleration), duration, acceleration, initialSpeed};
}

VariableSpeedElement VariableSpeedElement::WithInitialAndFinalSpeed(float initialSpeed, float finalSpeed,
                                                                    float duration) {
  // The duration must not be 0. From 360 to 0 in 2 seconds the acceleration is -180.
  return WithInitialAndAccelerateSpeed(initialSpeed, (finalSpeed - initialSpeed) / duration, duration);
}

VariableSpeedElement VariableSpeedElement::WithInitialAndFinalSpeedAndDistance(float initialSpeed, float finalSpeed,
                                                                               float distance) {
  // Distance over average speed: 360 degrees from 360 down to 0 take 2 seconds. The two speeds
  // must not add up to 0.
  const float duration = 2 * distance / (initialSpeed + finalSpeed);
  return {distance, duration, (finalSpeed - initialSpeed) / duration, initialSpeed};
}

VariableSpeedElement VariableSpeedElement::WithInitialAndAccelerationAndDistance(float initialSpeed, float acceleration,
                                                                                 float distance) {
  // The root needs a distance that the braking allows: from 360 at -180 the wheel comes to rest
  // after 360 degrees, and anything farther makes the value negative. The acceleration can't be 0,
  // as the next line divides by it.
  const float finalSpeed = std::sqrt(initialSpeed * initialSpeed + 2 * acceleration * distance);
  return {distance, (finalSpeed - initialSpeed) / acceleration, acceleration, initialSpeed};
}

float VariableSpeedElement::GetDistance(float time) const {
  const float within = std::min(time, duration);
  // Past its duration the element runs on at its final speed: at time 3 with a duration of 2, one
  // second of it is added.
  return GetCurrentDistance(initialSpeed, within, acceleration) + (time - within) * FinalSpeed();
}

void SerializedWheelSpinElement::Describe(Fields& fields) {
  fields(NAMED(matchSpinButtonSpeed, speed, spinParameter, accelerationParameter));
}

void SerializedWheelSpinElement::SetupSpin(float spinButtonSpeed) {
  // An element with a fixed speed is built once and kept. One that matches the button is built
  // anew for each spin, from the speed without its sign.
  if (storedElement && !matchSpinButtonSpeed) return;
  SetupSpin(matchSpinButtonSpeed ? std::abs(spinButtonSpeed) : speed, spinParameter.type, spinParameter.value,
            accelerationParameter.type, accelerationParameter.value);
}

void SerializedWheelSpinElement::SetupSpin(float startSpeed, BasicSpinParameterType spinType, float spinValue,
                                           AccelerationParameterType accelerationType, float accelerationValue) {
  using Constant = ConstantSpeedElement;
  using Variable = VariableSpeedElement;
  const auto store = [this](const auto& element) {
    // The copy keeps the element's own type, and the one stored before is destroyed.
    storedElement = std::make_unique<std::remove_cvref_t<decltype(element)>>(element);
  };
  // Nothing is stored in this case, and an element from an earlier call stays.
  if (spinType == BasicSpinParameterType::NA) return;
  // Any other type makes spinValue a distance in degrees instead of seconds.
  const bool isTime = spinType == BasicSpinParameterType::Time;
  switch (accelerationType) {
    case AccelerationParameterType::NA:
      return store(isTime ? Constant::WithSpeedAndDuration(startSpeed, spinValue)
                          : Constant::WithAngleAndSpeed(spinValue, startSpeed));
    case AccelerationParameterType::FinalSpeed:
      return store(isTime ? Variable::WithInitialAndFinalSpeed(startSpeed, accelerationValue, spinValue)
                          : Variable::WithInitialAndFinalSpeedAndDistance(startSpeed, accelerationValue, spinValue));
    case AccelerationParameterType::Acceleration:
      return store(isTime ? Variable::WithInitialAndAccelerateSpeed(startSpeed, accelerationValue, spinValue)
                          : Variable::WithInitialAndAccelerationAndDistance(startSpeed, accelerationValue, spinValue));
  }
}

}  // namespace Games::Shared

/*
 * Splits the turn of a wheel into pieces that each say how far it has turned after a time, counted
 * from the start of that piece. The constant and the even kinds come from factory functions, which
 * work out the missing quantity from the given ones. The kind that a scene describes has no motion
 * of its own: it keeps one of the others in storedElement and hands each question on to it, so it
 * can answer only after a spin has been set up.
 */
#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

enum class SpinType { Constant, Variable };

// A piece of a spin: how far the wheel has turned after a time. Lengths are in degrees and seconds, and never below 0:
// the direction is that of the profile.
class IWheelSpinElement {
 public:
  virtual ~IWheelSpinElement() = default;

  virtual float GetDistance(float time) const = 0;
  virtual Shared::SpinType SpinType() const = 0;
  virtual float Angle() const = 0;
  virtual float Duration() const = 0;
  virtual float Speed() const = 0;  // or how it changes, each second
  // The turn that is put before a profile takes over this speed, so that the wheel doesn't jerk
  // where the profile itself begins. It divides an angle there and so has to be above 0.
  virtual float InitialSpeed() const = 0;
};

class ConstantSpeedElement final : public virtual IWheelSpinElement {
 public:
  static ConstantSpeedElement WithAngleAndDuration(float angle, float duration) {
    // The duration divides and must not be 0. 90 degrees in 2 seconds give 45 a second.
    return {angle, duration, angle / duration};
  }
  // Here the speed divides: 90 degrees at 45 a second last 2 seconds.
  static ConstantSpeedElement WithAngleAndSpeed(float angle, float speed) { return {angle, angle / speed, speed}; }
  static ConstantSpeedElement WithSpeedAndDuration(float speed, float duration) {
    return {speed * duration, duration, speed};
  }

  // Not limited to the angle. The wheel sees that the piece is over when this exceeds Angle(), and
  // while no stop is known it lets the last piece run on past its end.
  float GetDistance(float time) const override { return speed * time; }
  Shared::SpinType SpinType() const override { return Shared::SpinType::Constant; }
  float Angle() const override { return angle; }
  float Duration() const override { return duration; }
  float Speed() const override { return speed; }
  float InitialSpeed() const override { return speed; }

 private:
  // Private, so that the three values agree with each other: they come together only in the
  // functions above.
  ConstantSpeedElement(float angle, float duration, float speed) : angle(angle), duration(duration), speed(speed) {}

  float angle, duration, speed;
};

// It speeds up or slows down evenly. Beyond its end it goes on at its last speed.
class VariableSpeedElement final : public virtual IWheelSpinElement {
 public:
  static VariableSpeedElement WithInitialAndAccelerateSpeed(float initialSpeed, float acceleration, float duration);
  static VariableSpeedElement WithInitialAndFinalSpeed(float initialSpeed, float finalSpeed, float duration);
  static VariableSpeedElement WithInitialAndFinalSpeedAndDistance(float initialSpeed, float finalSpeed, float distance);
  static VariableSpeedElement WithInitialAndAccelerationAndDistance(float initialSpeed, float acceleration,
                                                                    float distance);

  static float GetCurrentDistance(float initialSpeed, float time, float acceleration) {
    // From 100 a second, slowing by 50 each second, the wheel has turned 100 * 2 - 25 * 4 = 100
    // degrees after 2 seconds.
    return initialSpeed * time + acceleration / 2 * time * time;
  }
  float GetDistance(float time) const override;
  Shared::SpinType SpinType() const override { return Shared::SpinType::Variable; }
  float Angle() const override { return angle; }
  float Duration() const override { return duration; }
  // Negative when the wheel slows down. Whoever needs a real speed takes InitialSpeed() or
  // FinalSpeed().
  float Speed() const override { return acceleration; }
  float InitialSpeed() const override { return initialSpeed; }
  float FinalSpeed() const { return initialSpeed + acceleration * duration; }

 private:
  VariableSpeedElement(float angle, float duration, float acceleration, float initialSpeed)
      : angle(angle), duration(duration), acceleration(acceleration), initialSpeed(initialSpeed) {}

  float angle, duration, acceleration, initialSpeed;
};

// One that a scene describes.
class SerializedWheelSpinElement : public Component, public virtual IWheelSpinElement {
 public:
  enum class BasicSpinParameterType { NA, Time, Angle };
  struct BasicSpinParameter {
    BasicSpinParameterType type = BasicSpinParameterType::NA;
    float value = 0;
    void Describe(Fields& fields) { fields(NAMED(type, value)); }
  };
  enum class AccelerationParameterType { NA, FinalSpeed, Acceleration };
  struct AccelerationSpinParameter {
    AccelerationParameterType type = AccelerationParameterType::NA;
    float value = 0;
    void Describe(Fields& fields) { fields(NAMED(type, value)); }
  };

  void Describe(Fields& fields) override;

  // Before each spin, with the speed at which the player has thrown the wheel.
  virtual void SetupSpin(float spinButtonSpeed);

  float GetDistance(float time) const override { return Element().GetDistance(time); }
  Shared::SpinType SpinType() const override { return Element().SpinType(); }
  float Angle() const override { return Element().Angle(); }
  float Duration() const override { return Element().Duration(); }
  float Speed() const override { return Element().Speed(); }
  float InitialSpeed() const override { return Element().InitialSpeed(); }

  bool matchSpinButtonSpeed = false;
  float speed = 0;  // else
  BasicSpinParameter spinParameter;
  AccelerationSpinParameter accelerationParameter;

 protected:
  // Takes the values from the caller instead of the fields, so that a derived class can build the
  // element again with another length.
  void SetupSpin(float startSpeed, BasicSpinParameterType spinType, float spinValue,
                 AccelerationParameterType accelerationType, float accelerationValue);

  // Replaced from spin to spin, so a reference from Element() must not be kept beyond the next
  // setup.
  std::unique_ptr<const IWheelSpinElement> storedElement;

 private:
  // Throws as long as nothing is stored. The exception carries the name of the object, which leads
  // to the place in the scene.
  const IWheelSpinElement& Element() const {
    if (storedElement) return *storedElement;
    throw std::logic_error(Owner().name + " has no spinParameter");
  }
};

}  // namespace Games::Shared

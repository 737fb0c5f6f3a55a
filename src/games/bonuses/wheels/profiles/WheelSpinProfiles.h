#pragma once

#include "../IWheelPointer.h"
#include "WheelSpinElements.h"

namespace Games::Shared {

// A part of a spin, made of elements that follow each other. One that turns clockwise lowers the angle of the wheel.
class IWheelSpinProfile {
 public:
  virtual ~IWheelSpinProfile() = default;

  virtual const IWheelSpinElement& operator[](int index) const = 0;
  virtual int Count() const = 0;
  virtual bool Clockwise() const = 0;
  virtual void SetClockwise(bool clockwise) = 0;
  // Turns on for a while at its first speed, so that it ends on that angle.
  virtual void AdjustForFinalAngle(float startingAngle, float finalAngle) = 0;

  float TotalAngle() const;
  float TotalDuration() const;
};

namespace WheelSpinProfileUtility {

// How far a wheel has to turn before a profile of that length, so that both together end on the final angle.
float GetAngleAdjustment(float startingAngle, float finalAngle, float profileAngle, bool clockwise);
// The same as an element that is as fast as the given one begins.
ConstantSpeedElement GetAngleAdjustment(float startingAngle, float finalAngle, float profileAngle, bool clockwise,
                                        const IWheelSpinElement& copySpeedElement);

}  // namespace WheelSpinProfileUtility

// One that code puts together for a single spin. Who makes it keeps it until the wheel stands.
class WheelSpinProfile final : public Object, public virtual IWheelSpinProfile {
 public:
  using Elements = std::vector<std::shared_ptr<const IWheelSpinElement>>;
  WheelSpinProfile(Elements elements, bool clockwise) : SpinElements(std::move(elements)), clockwise(clockwise) {}

  const IWheelSpinElement& operator[](int index) const override { return *SpinElements.at(static_cast<size_t>(index)); }
  int Count() const override { return static_cast<int>(SpinElements.size()); }
  bool Clockwise() const override { return clockwise; }
  void SetClockwise(bool value) override { clockwise = value; }
  void AdjustForFinalAngle(float startingAngle, float finalAngle) override;

  Elements SpinElements;

 private:
  bool clockwise;
  bool adjusted = false;
};

// One that a scene describes.
class SerializedWheelSpinProfile final : public Component, public virtual IWheelSpinProfile {
 public:
  void Describe(Fields& fields) override { fields(NAMED(spinElements)); }

  void AdjustForSpin(float spinButtonSpeed, WheelRotation rotation);

  const IWheelSpinElement& operator[](int index) const override;
  int Count() const override { return static_cast<int>(spinElements.size()) + (adjustmentElement ? 1 : 0); }
  bool Clockwise() const override { return clockwise; }
  void SetClockwise(bool value) override { clockwise = value; }
  void AdjustForFinalAngle(float startingAngle, float finalAngle) override;

  std::vector<Ref<SerializedWheelSpinElement>> spinElements;

 private:
  std::unique_ptr<const ConstantSpeedElement> adjustmentElement;  // comes before the others
  bool clockwise = false;
};

// A profile of one element, which becomes longer instead of having another one before it.
class FinalStopAdjusmentProfile final : public SerializedWheelSpinElement, public virtual IWheelSpinProfile {
 public:
  void AdjustForSpin(float spinButtonSpeed, WheelRotation rotation);
  void SetupSpin(float spinButtonSpeed) override;

  const IWheelSpinElement& operator[](int) const override { return *this; }
  int Count() const override { return 1; }
  bool Clockwise() const override { return clockwise; }
  void SetClockwise(bool value) override { clockwise = value; }
  void AdjustForFinalAngle(float startingAngle, float finalAngle) override;

 private:
  float buttonSpeed = 0;
  float distanceAdjustment = -1;
  bool clockwise = false;
};

// How code describes the end of a spin: to which speed, and in which time.
struct DecelerationConfig {
  float EndSpeed = 0;
  float Duration = 0;
  void Describe(Fields& fields) { fields("endSpeed, duration", EndSpeed, Duration); }
};

}  // namespace Games::Shared

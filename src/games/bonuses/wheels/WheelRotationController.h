#pragma once

#include "IWheelPointer.h"

namespace Games::Shared {

// Something that turns and stops.
class IWheel {
 public:
  virtual ~IWheel() = default;
  Event<> WheelSpinComplete;
};

enum class SpinState { Stopped, Accelerate, Coast, Decelerate, Creep, Infinite };

// A phase of a spin: how far the wheel has turned after a time. Speeds are in degrees a second and may be below 0.
class SpinStateInfo {
 public:
  explicit SpinStateInfo(SpinState state = SpinState::Stopped, SpinState next = SpinState::Stopped)
      : State(state), NextState(next) {}

  // From one speed to the other, and how long that takes follows. A throw that is faster than the wheel can turn
  // slows down to its speed.
  void SetupAccelerateAtSpeed(double startSpeed, double endSpeed, double accelerationSpeed);
  void SetupAccelerateForDuration(double startSpeed, double endSpeed, double stateDuration);
  void SetupSpeedForDuration(double speed, double stateDuration) {
    SetupAccelerateForDuration(speed, speed, stateDuration);
  }
  double CalculateCurrentAngle(double elapsedTime) const {
    return startSpeed * elapsedTime + elapsedTime * elapsedTime * accelerationSpeed / 2;
  }

  SpinState State;
  SpinState NextState;
  double StateDuration = 0;
  double SpinDistance = 0;  // in degrees

 private:
  double startSpeed = 0;
  double accelerationSpeed = 0;
};

// How a wheel turns: heavy or light, long or short.
class WheelSpinInfo : public Component {
 public:
  struct WheelTypeSpecificInfo {
    float minSpinTime = 0;
    float decelerationTime = 1;
    void Describe(Fields& fields) { fields(NAMED(minSpinTime, decelerationTime)); }
  };

  void Describe(Fields& fields) override;

  // What holds for the next spin. Speeds take the sign of its direction.
  virtual void SetupData(WheelRotation rotation, bool enableCreep);
  double MaxRotationSpeed = 0, Acceleration = 0, CreepSpeed = 0, SpeedToDecelerateTo = 0;
  int SegmentsToCreep = 0;

  float maxRotationSpeed = 0;
  float acceleration = 0;
  // In the end it may creep over a few wedges: will it, will it not?
  int maxCreepSegments = 0;
  float creepSpeed = 0;
  bool randomizeCreepDistance = true;
  WheelTypeSpecificInfo wheelInfo;
};

// Turns a wheel from wherever it stands to the wedge that the server has named. It speeds up from the speed with which
// the player has thrown it, runs, slows down and stops. The whole way is planned before it begins, so the wheel comes
// to rest on the very angle, however long the frames take.
//
// Seen from the front, a clockwise spin has speeds above 0.
class WheelRotationController : public Component, public virtual IWheel {
 public:
  void Describe(Fields& fields) override;

  // With a stop below 0 it runs on until UpdateSpin.
  virtual void Spin(int stopIndex, float initialSpeed, WheelRotation rotation, bool enableCreep);
  // Says where to stop while the wheel turns. Once it slows down that changes nothing.
  virtual void UpdateSpin(int stopIndex);
  // Until somebody slams it.
  void SpinForever(float initialSpeed, WheelRotation rotation);
  // The wheel stands where it would have come to rest.
  virtual void Slam(bool fireWheelSpinComplete);

  virtual void LoadAudio();
  virtual void UnloadAudio();

  bool IsTeasing() const { return running.State == SpinState::Creep; }
  SpinState State() const { return running.State; }

  Ref<SceneObject> wheelCenter;
  Ref<IWheelPointer> wheelPointer;
  Ref<WheelSpinInfo> wheelSpinInfo;
  int numberOfWheelSegments = 16;

 protected:
  void FixedUpdate() override;
  void Update() override;

  // Plans the phases. The others are known when it comes to how long the wheel runs.
  virtual void SetupStateInfo(int stopIndex, float initialSpeed, WheelRotation rotation, int segmentsToCreep);
  virtual void SetupPostAccelStates(int stopIndex, WheelRotation rotation, int segmentsToCreep);
  virtual void SetupCreepState(int segmentsToCreep);
  virtual void SetupCoastState(int stopIndex, WheelRotation rotation);
  virtual void ChangeStates(SpinState newState, bool fireWheelSpinComplete);
  virtual double GetAngleDifference(double currentAngle, double endAngle, WheelRotation rotation) const;
  virtual void FireWheelSpinComplete() { WheelSpinComplete(); }

  SpinStateInfo accelerationStateInfo, coastStateInfo, decelerationStateInfo, creepStateInfo, infiniteStateInfo;
  double endAngle = 0;
  double spinStartingAngle = 0;
  WheelRotation savedRotation = WheelRotation::Clockwise;  // of this spin

 private:
  const SpinStateInfo& InfoOf(SpinState state) const;
  double AngleIn(double seconds) const;
  double CurrentAngle() const { return wheelCenter->LocalAngles().z; }
  void Show(double angle);

  SpinStateInfo running;
  double currentStateTime = 0;
  double currentStateStartingAngle = 0;
  double ahead = 0;  // by how much the picture is ahead of the last step, in seconds
};

}  // namespace Games::Shared

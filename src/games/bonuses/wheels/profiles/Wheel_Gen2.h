#pragma once

#include "WheelSpinProfiles.h"

namespace Games::Shared {

// Turns its object by profiles. It can begin before the result is known: the first profile goes on until somebody says
// where to stop, and the others bring the wheel to rest exactly there.
//
//   wheel->Spin(speed, WheelRotation::Clockwise);
//   ...                             // the server's answer comes
//   wheel->SetWheelStop(wedge);
class Wheel_Gen2 : public Component {
 public:
  enum class SpinAxis { X, Y, Z };

  void Describe(Fields& fields) override;

  // With the profiles of the scene.
  void Spin(float wheelSpeed, WheelRotation rotation);
  // With others, of which the middle one may be missing. Nothing happens while the wheel turns.
  void SpinWithoutStop(const Ref<IWheelSpinProfile>& bufferProfile,
                       const Ref<IWheelSpinProfile>& angleAdjustmentProfile,
                       const Ref<IWheelSpinProfile>& toStopProfile);
  void SetWheelStop(int stopIndex) { SetWheelStop(GetAngleFromWedge(stopIndex)); }
  void SetWheelStop(float angle);
  // Ends the spin at once, if it is known where.
  void Slam();
  void Snap(int stopIndex) { Snap(std::fmod(rotationOffset + GetAngleFromWedge(stopIndex), 360.0f)); }
  void Snap(float angle);
  // Without moving the object.
  void SetCurrentAngle(glm::vec3 toAngle) { currentAngle = toAngle[static_cast<int>(axis)]; }
  float GetAngleFromWedge(int wedgeIndex) const {
    return 360 - 360 / static_cast<float>(wedgeCount) * static_cast<float>(wedgeIndex);
  }

  // From 0 to below 360.
  float CurrentAngle() const;
  float CurrentSpeed() const { return currentSpeed; }  // in degrees a second
  bool Spinning() const { return spinning; }
  bool SpinningForever() const { return spinningForever; }
  bool Clockwise() const { return !spinning || !activeSpinProfile || activeSpinProfile->Clockwise(); }
  bool DirectionInverted() const { return useInvertedDirection; }
  SpinAxis Axis() const { return axis; }
  void SetAxis(SpinAxis value) {
    if (!spinning) axis = value;
  }

  void AddEventAngle(float angle);
  void AddEventAngles(const std::vector<float>& angles);
  void RemoveEventAngle(float angle) { std::erase(eventAngles, angle); }
  void RemoveEventAngles(const std::vector<float>& angles);

  Event<Wheel_Gen2&> WheelSpinStarted;
  Event<Wheel_Gen2&, const IWheelSpinElement&> WheelElementComplete;
  Event<Wheel_Gen2&> WheelSpinComplete;  // as soon as the game has control
  Event<float> AngleReached;             // one of the event angles has gone by

  int wedgeCount = 1;
  float rotationOffset = 0;          // at which the first wedge stands
  bool useInvertedDirection = true;  // of all profiles
  Ref<SerializedWheelSpinProfile> spinForeverProfile;
  Ref<FinalStopAdjusmentProfile> stopAngleAdjustment;
  Ref<SerializedWheelSpinProfile> spinToStopProfile;
  Ref<IWheelPointer> _pointerController;

 protected:
  void OnCreated() override { currentAngle = AngleOfObject(); }
  void OnDisabled() override {
    if (!Owner().ActiveInScene()) spinning = false;  // hidden midway, it may be spun again
  }

 private:
  struct Queued {
    Ref<IWheelSpinProfile> profile;
    bool adjust;
  };

  Routine SpinRoutine();
  // True when the spin is over.
  bool Advance(float seconds);
  bool AdvanceElement();
  bool StartNextProfile();
  void CompleteSpin();
  void CheckEventAngles();
  float AngleOfObject() const { return Owner().LocalAngles()[static_cast<int>(axis)]; }
  void TurnObject(float angle);
  float Turned(float from, float distance) const {
    return from + (activeSpinProfile->Clockwise() ? -distance : distance);
  }

  SpinAxis axis = SpinAxis::Z;
  std::vector<float> eventAngles;
  Ref<IWheelSpinProfile> activeSpinProfile;
  std::vector<Queued> queuedSpinProfiles;
  int currentElementIndex = -1;
  float currentElementDuration = 0;
  float currentElementDistance = 0;
  float previousElementsDistance = 0;
  float stopAngle = 0;
  float currentAngle = 0;  // where the element began
  float previousAngle = -1;
  float currentSpeed = 0;
  bool spinning = false;
  bool spinningForever = false;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/GamePanel.h"

namespace Games::MarrOzzo_5R_720W {

using namespace Shared;

// Where the camera looks: at the floats on the water, or at the reels below.
enum class MRZ2CameraState : std::uint8_t { NA, Bobbers, Reels };

// Lets the camera dive and come up again. Whoever is in a hurry is there at once.
class MRZ2BonusSweep final : public Component {
 public:
  using SweepCallback = Event<>;

  struct CameraSweepSetting {
    void Describe(Fields& fields);
    bool Validate(MRZ2CameraState start, MRZ2CameraState end) const { return start == startState && Validate(end); }
    bool Validate(MRZ2CameraState end) const { return end == endState && aspectCondition.Passes(); }

    MRZ2CameraState startState = MRZ2CameraState::NA, endState = MRZ2CameraState::NA;
    ConditionObject aspectCondition;  // on which screens
    DelayObject sweepFlow;
    Integration::CabinetInterface::GamePanelDisplayMode dashDisplayMode{};  // at the end of the way
  };

  void Describe(Fields& fields) override;

  void SnapToState(MRZ2CameraState state);
  void SweepToState(MRZ2CameraState state, const SweepCallback& callback);

  Ref<ISlamInputDetector> dashSlamInputDetector, localSlamInputDetector;
  std::vector<CameraSweepSetting> settings;

 private:
  void RegisterSlam(bool listen);
  void Slam();
  void SweepOver(IDelayElement&);
  static void SetDash(const CameraSweepSetting& setting);

  MRZ2CameraState currentState = MRZ2CameraState::NA;
  DelayObject currentSweepFlow;
  SweepCallback sweepCallback;
};

// A sweep as a step of a flow.
class DelayedMRZ2CameraSweep final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cameraSweep, destination, snap)); }

  Ref<MRZ2BonusSweep> cameraSweep;
  MRZ2CameraState destination = MRZ2CameraState::NA;
  bool snap = false;

 protected:
  void Perform() override;
  void Rest() override;
};

}  // namespace Games::MarrOzzo_5R_720W

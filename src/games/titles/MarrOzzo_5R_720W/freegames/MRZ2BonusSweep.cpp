/*
 * Moves the camera between its states by playing the flow set for that start, end and screen, and
 * gives the dash the mode that belongs to the end. A sweep is over when its flow ends or when a
 * slam cuts it short, and both run the caller's callback; a snap to a known state drops the
 * callback instead. The slam detectors are enabled only while a sweep is under way.
 */
#include "MRZ2BonusSweep.h"

#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::MarrOzzo_5R_720W {

using namespace Integration::CabinetInterface;

static const Registered<MRZ2BonusSweep> registeredMRZ2BonusSweep;
static const Registered<DelayedMRZ2CameraSweep> registeredDelayedMRZ2CameraSweep;

void MRZ2BonusSweep::CameraSweepSetting::Describe(Fields& fields) {
  fields(NAMED(startState, endState, aspectCondition, sweepFlow, dashDisplayMode));
}

void MRZ2BonusSweep::Describe(Fields& fields) {
  fields("_dashSlamInputDetector, _localSlamInputDetector", dashSlamInputDetector, localSlamInputDetector);
  fields(NAMED(settings));
}

void MRZ2BonusSweep::SetDash(const CameraSweepSetting& setting) {
  const auto panel = ICabinetManager::Instance()->GamePanelManager();
  if (!panel || panel->DisplayMode() == setting.dashDisplayMode) return;
  panel->ChangeDisplayMode(setting.dashDisplayMode, DisplayModeChangeBehavior::Instant);
}

void MRZ2BonusSweep::SnapToState(MRZ2CameraState state) {
  // Only the end state and the screen are compared, so the first sweep that leads there will do,
  // wherever it starts.
  const auto setting = std::ranges::find_if(settings, [&](const auto& each) { return each.Validate(state); });
  if (setting == settings.end()) {
    return Platform::Log::Error("Marrel Ozzo 2 -> Could Not Find Camera Sweep Animation For " +
                                std::string(NameOf(state)) + " State.");
  }
  // Flow and callback are let go before anything is reset, so the caller of a sweep cut off here
  // is not told of its end.
  currentSweepFlow = {};
  sweepCallback = {};
  currentState = state;
  RegisterSlam(false);
  setting->sweepFlow->InterruptReset(false);
  SetDash(*setting);
}

void MRZ2BonusSweep::SweepToState(MRZ2CameraState state, const SweepCallback& callback) {
  // During a sweep currentState is already its destination, so this ends the one under way before
  // another begins.
  if (currentState != MRZ2CameraState::NA) SnapToState(currentState);
  if (state == currentState) return callback();
  const auto setting =
      std::ranges::find_if(settings, [&](const auto& each) { return each.Validate(currentState, state); });
  // With no sweep set for this way the camera jumps, and the callback still runs so that the
  // caller can go on.
  if (setting == settings.end()) {
    SnapToState(state);
    return callback();
  }
  currentState = state;
  currentSweepFlow = setting->sweepFlow;
  sweepCallback = callback;
  RegisterSlam(true);
  currentSweepFlow->PerformDelayAction({this, &MRZ2BonusSweep::SweepOver});
}

void MRZ2BonusSweep::SweepOver(IDelayElement&) {
  RegisterSlam(false);
  const auto setting = std::ranges::find_if(settings, [&](const auto& each) { return each.Validate(currentState); });
  if (setting != settings.end()) SetDash(*setting);
  currentSweepFlow = {};
  // Comes last and takes the callback out before calling it: a callback that starts the next sweep
  // finds the old state cleared, and what it stores is not wiped afterwards.
  sweepCallback.Take()();
}

void MRZ2BonusSweep::RegisterSlam(bool listen) {
  for (const auto& detector : {dashSlamInputDetector, localSlamInputDetector}) {
    if (!detector) continue;
    // Removed first in either case, so that listening twice in a row does not make one slam count
    // twice.
    detector->SlamInputReceived.Remove(this, &MRZ2BonusSweep::Slam);
    if (listen) {
      detector->Initialize();
      detector->SlamInputReceived.Add(this, &MRZ2BonusSweep::Slam);
      detector->Enable(true);
    } else {
      detector->Enable(false);
      detector->Cleanup();
    }
  }
}

void MRZ2BonusSweep::Slam() {
  currentSweepFlow->InterruptReset(false);
  SweepOver(*currentSweepFlow);
}

void DelayedMRZ2CameraSweep::Perform() {
  // With snap set, or without a camera, no sweep is begun and the step is over at once; the jump
  // itself is made in Rest().
  if (snap || !cameraSweep) return Finish();
  cameraSweep->SweepToState(destination, {this, &DelayedMRZ2CameraSweep::Finish});
}

void DelayedMRZ2CameraSweep::Rest() {
  if (cameraSweep) cameraSweep->SnapToState(destination);
}

}  // namespace Games::MarrOzzo_5R_720W

/*
 * The walk starts when two things have come, in either order: the server's reply and the end of
 * the intro. Both set their flag and call CheckStartFeature, and the later one sets featureFlow
 * going. A returning player passes through the same check.
 */
#include "ZBRXandorFeature.h"

#include "base/commands/play/Machines.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::ZmBrll_5R {

static const Registered<ZBRXandorFeature> registeredZBRXandorFeature;

void ZBRXandorFeature::AskForTheWalk() {
  // Cleared before the request goes out, so that what was left by an earlier walk doesn't count
  // for the new one.
  dataReceived = introFlowComplete = false;
  PowerHitFlows::SendSpin({Integration::IntData("CurrentCockroachIndex", 0)});
}

void ZBRXandorFeature::TransitionToFeature() {
  AskForTheWalk();
  featureIntroFlow->PerformDelayAction({this, &ZBRXandorFeature::OnFeatureIntroFlowComplete});
}

void ZBRXandorFeature::OnFeatureIntroFlowComplete(IDelayElement&) {
  introFlowComplete = true;
  CheckStartFeature();
}

// A reply that only says that something has been heard doesn't bring the walk.
void ZBRXandorFeature::AllDataForwarded(const std::string& command) {
  const bool mayBringIt = Integration::IsSpin(command) || command == ServerCommands::GetMachineInfo;
  // The flag is touched only when the command can bring the walk; a second such reply finds it set
  // and doesn't start the flow again.
  if (!mayBringIt || std::exchange(dataReceived, true)) return;
  CheckStartFeature();
}

void ZBRXandorFeature::CheckStartFeature() {
  if (dataReceived && introFlowComplete) {
    featureFlow->PerformDelayAction({this, &ZBRXandorFeature::OnFeatureFlowComplete});
  }
}

// The player comes back. He may have left before the server was asked.

void ZBRXandorFeature::LoadOnPowerHit(const INetworkData& powerhitData) {
  const auto locations = GameLocationManager::Instance();
  if (locations && locations->Data() && locations->Data()->NextLocation == "QuixandorBonus") AskForTheWalk();
  DelayElementFeatureBase::LoadOnPowerHit(powerhitData);
}

void ZBRXandorFeature::RunOnPowerHit(const INetworkData&) {
  powerHit.GoOn({this, &ZBRXandorFeature::OnFeatureIntroFlowComplete});
}

}  // namespace Games::ZmBrll_5R

#include "UVXVSFeatureReelController.h"

#include "base/commands/play/Machines.h"

namespace Games::UmbrvXlo {

static const Registered<UVXVSFeatureReelController> registeredUVXVSFeatureReelController;

void UVXVSFeatureReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(respinReelStopsForwarder));
}

void UVXVSFeatureReelController::OnCreated() {
  if (respinReelStopsForwarder) {
    respinReelStopsForwarder->DataReceived.Add(this, &UVXVSFeatureReelController::OnRespinDataReceived);
  }
  ReelController::OnCreated();
}

// Reels that get too many stops, or too few, never land.
bool UVXVSFeatureReelController::Fit(const std::vector<int>& stops) const {
  return int(stops.size()) == reelContainer->ReelCount();
}

// The stops of the reply are those of the last spin. Before that come the others.
void UVXVSFeatureReelController::AllDataForwarded(const std::string& command) {
  const bool spinsAgain = !respinReelStops.empty() && Fit(savedLastReelStops) && !requireReInitialization;
  if (!reelStopsReceived || !spinsAgain || command == ServerCommands::GetMachineInfo) {
    return ReelController::AllDataForwarded(command);
  }
  reelStopsReceived = false;
  SetRespinReelStops(0);
}

void UVXVSFeatureReelController::SetRespinReelStops(int index) {
  const bool isKnown = index >= 0 && index < int(respinReelStops.size()) && Fit(respinReelStops[index]);
  SetReelStops(isKnown ? respinReelStops[index] : savedLastReelStops);
}

void UVXVSFeatureReelController::SetupReelsOnPowerhit(bool initialSpinComplete, int respinsCompleted) {
  std::vector<int> stops;
  if (initialSpinComplete && respinsCompleted < int(respinReelStops.size())) {
    stops = respinReelStops.at(respinsCompleted);
  } else if (const auto& forwarder = initialSpinComplete ? reelStopsForwarder : coldStopsForwarder) {
    stops = forwarder->ReelStops();
  }
  Initialize(reelRows, parsedStrips, parsedPatterns, stops);
}

}  // namespace Games::UmbrvXlo

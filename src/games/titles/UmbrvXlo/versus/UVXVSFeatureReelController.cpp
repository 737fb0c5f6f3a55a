/*
 * Lets the reels of one section stop at several places for a single reply. OnRespinDataReceived
 * keeps the stops of the earlier spins, AllDataForwarded sets the first of them instead of the
 * reply's own, and SetRespinReelStops has to be called before each further spin to choose the
 * next.
 */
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

// The stops of the reply are those of the last spin. Before that come the others.
void UVXVSFeatureReelController::AllDataForwarded(const std::string& command) {
  const bool spinsAgain = !respinReelStops.empty() && !requireReInitialization;
  if (!reelStopsReceived || !spinsAgain || command == ServerCommands::GetMachineInfo) {
    return ReelController::AllDataForwarded(command);
  }
  reelStopsReceived = false;
  SetRespinReelStops(0);
}

void UVXVSFeatureReelController::SetRespinReelStops(int index) {
  SetReelStops(index == -1 ? savedLastReelStops : respinReelStops.at(index));
}

void UVXVSFeatureReelController::SetupReelsOnPowerhit(bool initialSpinComplete, int respinsCompleted) {
  std::vector<int> stops;
  // With two respins there are two lists: 0 or 1 completed shows that list, while 2 is past the
  // end and takes the reply's own stops. Before the first spin the cold stops serve. Without a
  // forwarder the stops stay empty.
  if (initialSpinComplete && respinsCompleted < int(respinReelStops.size())) {
    stops = respinReelStops.at(respinsCompleted);
  } else if (const auto& forwarder = initialSpinComplete ? reelStopsForwarder : coldStopsForwarder) {
    stops = forwarder->ReelStops();
  }
  Initialize(reelRows, parsedStrips, parsedPatterns, stops);
}

}  // namespace Games::UmbrvXlo

#include "PowerhitDataForwarder.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

using DataForwarderUtility::Find;

static const Registered<PowerhitDataForwarder> registeredPowerhitDataForwarder;

void PowerhitDataForwarder::Describe(Fields& fields) {
  fields(NAMED(featureNameForwarder, applicableFeatures, powerHitListeners));
}

std::vector<DataForwardingSetting> PowerhitDataForwarder::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data\\machineInfo"}};
}

void PowerhitDataForwarder::ForwardData(const INetworkData& machineInfo) {
  currentPowerhitData = Find(machineInfo, "PowerHitData");
  currentPersistentData = Find(machineInfo, "PersistentData");
  if (GameLoadUtility::GameLoaded() || GameLoadUtility::GameHasControl()) {
    Platform::Log::Error("The PowerHit Data Forwarder should never receive data after the game has been loaded.");
    return;
  }
  GameLoadUtility::RunAfterGameLoaded({this, &PowerhitDataForwarder::UpdateGameLoadedListeners});
  GameLoadUtility::RunAfterGameReceivesControl({this, &PowerhitDataForwarder::UpdateGameReceivedControlListeners});
}

void PowerhitDataForwarder::Tell(void (IPowerhitListener::*what)(const std::string&, const INetworkData&,
                                                                 const INetworkData&)) {
  const std::string location = featureNameForwarder ? featureNameForwarder->CurrentLocation() : "";
  const bool applies =
      applicableFeatures.empty() || std::count(applicableFeatures.begin(), applicableFeatures.end(), location);
  if (location.empty() || !applies) return;
  TellEach(powerHitListeners, "power hit",
           [&](auto& listener) { (listener.*what)(location, currentPowerhitData, currentPersistentData); });
}

}  // namespace Games::Shared

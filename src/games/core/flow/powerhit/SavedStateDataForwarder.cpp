#include "SavedStateDataForwarder.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<SavedStateDataForwarder> registeredSavedStateDataForwarder;

std::vector<DataForwardingSetting> SavedStateDataForwarder::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data"}};
}

// The server counts the bet stops of all rooms together. Those of the high-limit room come last.
void SavedStateDataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData savedStates = Find(networkData, "savedStates");
  if (!savedStates) return;
  const int first = TextAt(networkData, "player\\defaultRoom") == "high_roller" ? 12 : 0;
  std::map<int, INetworkData> states;
  for (const INetworkData& state : savedStates.ChildData()) {
    const int betStop = std::stoi(state.Name()) - first;
    if (betStop >= 0) states[betStop] = state;
  }
  DataReceived(states);
}

}  // namespace Games::Shared

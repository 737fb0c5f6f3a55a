#include "PresentationCompleteForwarder.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

static const Registered<PresentationCompleteForwarder> registeredPresentationCompleteForwarder;

std::vector<DataForwardingSetting> PresentationCompleteForwarder::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data\\wasPresentationCompleteCalled"}};
}

void PresentationCompleteForwarder::ForwardData(const INetworkData& networkData) {
  if (networkData) PresentationCompleteReceived(networkData.GetBoolData());
}

}  // namespace Games::Shared

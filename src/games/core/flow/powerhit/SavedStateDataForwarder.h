#pragma once

#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// What a machine keeps for each bet, such as symbols that stay until they have paid. By bet stop, counted in the room
// where the player is.
class SavedStateDataForwarder : public Component,
                                public virtual IDataForwarder,
                                public virtual IDataReceived<std::map<int, INetworkData>>,
                                public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& networkData) override;
};

}  // namespace Games::Shared

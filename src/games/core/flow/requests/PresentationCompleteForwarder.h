#pragma once

#include "games/core/data/IDataForwarderPathSettings.h"

namespace Games::Shared {

// Tells, when a game opens, whether the server knows that the player has seen the last feature to its end.
class PresentationCompleteForwarder : public Component,
                                      public virtual IDataForwarder,
                                      public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& networkData) override;

  Event<bool> PresentationCompleteReceived;
};

}  // namespace Games::Shared

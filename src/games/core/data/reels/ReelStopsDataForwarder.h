#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Where the server lets the reels stop: for each reel the place on its strip that the top row shows.
class ReelStopsDataForwarder : public Component,
                               public virtual IDataForwarder,
                               public virtual IDataReceived<std::vector<int>> {
 public:
  void ForwardData(const INetworkData& networkData) override;

  const std::vector<int>& ReelStops() const { return reelStops; }

 protected:
  std::vector<int> reelStops;  // the last ones, none before the first reply
};

}  // namespace Games::Shared

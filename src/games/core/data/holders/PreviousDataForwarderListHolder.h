#pragma once

#include "DataForwarderListHolder.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Hands everything on one reply late, for what shows the state before the spin.
class PreviousDataForwarderListHolder : public DataForwarderListHolder, public virtual ICleanup {
 public:
  void ForwardData(const INetworkData& data) override;
  // The next reply is kept back again.
  void Cleanup() override { previousData = {}; }

 private:
  INetworkData previousData;
};

}  // namespace Games::Shared

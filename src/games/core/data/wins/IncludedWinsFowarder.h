#pragma once

#include "WinsForwarder.h"

namespace Games::Shared {

// The wins of a spin that the server sends along with the way to the next location, such as the spin that opens a
// feature.
class IncludedWinsFowarder : public WinsForwarder {
 public:
  void ForwardData(const INetworkData& resultData) override;

  Event<const std::string&, const WinList&> ForwardIncludedWins;  // the machine's state and its wins

 protected:
  void OnCreated() override { ForwardWins.Add(this, &IncludedWinsFowarder::InvokeForwardIncludedWins); }
  virtual void InvokeForwardIncludedWins(const WinList& wins) { ForwardIncludedWins(includedMachineStateName, wins); }

 private:
  std::string includedMachineStateName;
};

}  // namespace Games::Shared

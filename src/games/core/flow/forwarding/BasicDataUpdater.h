#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// Hands machine and spins to two lists of forwarders, straight from the server: the short way beside the forwarding
// managers, for scenes that need no listeners and no conditions.
class BasicDataUpdater : public Component {
 public:
  void Describe(Fields& fields) override;

  void UpdateData(const INetworkData& receivedData);

  bool operateIfInactive = true;
  std::string sceneName;                       // empty: no scene of its own
  bool filterSpinResultUsingSceneName = true;  // only spins that were played there or lead there
  std::vector<Ref<IDataForwarder>> spinResultDataForwarders;
  std::vector<Ref<IDataForwarder>> machineInfoDataForwarders;

 protected:
  void OnCreated() override;

  virtual void ProcessSpinResult(const INetworkData& spinResultData);
  virtual void ForwardSpinResult(const INetworkData& spinResultData);
};

}  // namespace Games::Shared

#pragma once

#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/ServerCommandSelection.h"

namespace Games::Shared {

// Says, in a scene, which part of which replies goes to a forwarder.
class DataForwarderHolderBase : public Component,
                                public virtual IDataForwarderPathSettings,
                                public virtual IFailableDataForwarder {
 public:
  struct ForwarderSetting {
    std::string path;  // of an outcome: within it
    ConditionObject forwardingCondition;
    ServerCommandSelection command = ServerCommandSelection::All;
    std::string otherCommand;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;
  void OnDataPathFailed(const std::string& command) override;

  std::vector<ForwarderSetting> settings;

 protected:
  virtual std::vector<Ref<IDataForwarder>> Forwarders() const = 0;
};

}  // namespace Games::Shared

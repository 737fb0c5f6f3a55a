#pragma once

#include "IDataForwarder.h"
#include "games/core/conditions/ConditionObject.h"

namespace Games::Shared {

// Of every reply to that command, forward the node at that path while the condition passes. The path names keys from
// the root of the message, "data\\spinResult\\CheatName"; an empty one means the whole message.
struct DataForwardingSetting {
  std::string Command;
  std::string Path;
  ConditionObject ForwardingCondition = {};
};

// What a spin has brought, or a part of it: of each new spin, and of the last one when a game opens.
std::vector<DataForwardingSetting> SpinOutcomeSettings(const std::string& path = "");

// A forwarder, or the holder of some, that says itself which replies it wants.
class IDataForwarderPathSettings {
 public:
  virtual ~IDataForwarderPathSettings() = default;

  // Asked once, at the first reply.
  virtual std::vector<DataForwardingSetting> ForwarderSettings() const = 0;
  virtual void ForwardData(const INetworkData& data) = 0;
};

}  // namespace Games::Shared

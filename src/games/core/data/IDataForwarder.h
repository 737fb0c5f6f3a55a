#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Games::Shared {

using Integration::INetworkData;

// Turns a piece of the server's reply into values that the game works with, and tells them on. It is handed the node at
// the path for which it is registered; what it cannot read it leaves alone.
class IDataForwarder {
 public:
  virtual ~IDataForwarder() = default;
  virtual void ForwardData(const INetworkData& networkData) = 0;
};

// A forwarder that wants to know when a reply had nothing for it.
class IFailableDataForwarder {
 public:
  virtual ~IFailableDataForwarder() = default;
  virtual void OnDataPathFailed(const std::string& command) = 0;
};

}  // namespace Games::Shared

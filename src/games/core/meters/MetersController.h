#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Games::Shared {

// Fills the meters of a feature from the server's replies. Each game has its own.
class MetersController : public Component {
 public:
  virtual void SetMeterValues(const Integration::INetworkData& networkData) = 0;
  virtual void PrepareNextPlay() = 0;
  virtual void ExtractData(const Integration::INetworkData& networkData) = 0;
};

}  // namespace Games::Shared

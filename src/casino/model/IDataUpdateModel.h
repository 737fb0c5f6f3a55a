#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

using Integration::INetworkData;

// A part of the casino's state that the server's messages keep up to date. The contracts of the models answer as for a
// new account, to which nothing has happened yet; the models themselves answer with what they were told.
class IDataUpdateModel {
 public:
  virtual ~IDataUpdateModel() = default;

  // Every message of the server comes by here. A model takes what concerns it.
  virtual void UpdateData(const INetworkData& message) {}

  // The model holds something new. Raised once, at the end of the frame.
  Event<> DataUpdateEvent;
};

}  // namespace Vorq::Casino

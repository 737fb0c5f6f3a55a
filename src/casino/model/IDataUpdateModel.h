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

  // Somebody else signs in, and his news come right after this. What he may have none of must not be left over from the
  // player before him. It is told with the first message that names him, which may come before his sign-in is answered.
  virtual void ForgetAccount() {}

  // The model holds something new. Raised once, at the end of the frame.
  Event<> DataUpdateEvent;
};

}  // namespace Vorq::Casino

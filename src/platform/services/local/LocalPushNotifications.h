#pragma once

#include "StandIn.h"
#include "platform/services/PushNotifications.h"

namespace Platform {

// Sends nothing. A test plays its part:  LocalPushNotifications::InUse().onClicked({{"offer", "coins"}});
class LocalPushNotifications final : public PushNotifications, public StandIn<LocalPushNotifications> {
 public:
  void Start() override {}
  bool AreAllowed() const override { return areAllowed; }
  void SetBadge(int count) override { badge = count; }

  bool areAllowed = false;
  int badge = 0;
};

}  // namespace Platform

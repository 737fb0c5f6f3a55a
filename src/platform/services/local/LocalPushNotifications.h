#pragma once

#include "StandIn.h"
#include "platform/services/PushNotifications.h"
#include "platform/storage/Settings.h"

namespace Platform {

// No messages come to this device, unless a test makes them available and plays their part:
//
//   LocalPushNotifications::InUse().onClicked({{"offer", "coins"}});
class LocalPushNotifications final : public PushNotifications, public StandIn<LocalPushNotifications> {
 public:
  void Start() override {}
  bool AreAvailable() const override { return areAvailable; }
  bool AreAllowed() const override { return areAvailable && Settings::Has(allowed); }
  void Allow() override {
    Settings::Set(allowed, 1);
    answers.After(0, [this] { Tell(onRegistered, "local", "this device"); });
  }
  void SetBadge(int count) override { badge = count; }

  static inline bool areAvailable = false;
  int badge = 0;

 private:
  static constexpr char allowed[] = "notificationsAllowed";
};

}  // namespace Platform

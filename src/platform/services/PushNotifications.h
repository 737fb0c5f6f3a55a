#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Platform {

// Messages that reach the player while the app is closed.
class PushNotifications {
 public:
  // The service on this device. Apps and tests may put another function here.
  static std::unique_ptr<PushNotifications> (*Make)();
  virtual ~PushNotifications() = default;

  std::function<void(const std::map<std::string, std::string>& data)> onClicked;
  std::function<void(const std::string& provider, const std::string& registrationId)> onRegistered;
  std::function<void(const std::string& fault)> onRegistrationFailed;

  virtual void Start() = 0;
  virtual bool AreAvailable() const = 0;  // whether this device can have them
  virtual bool AreAllowed() const = 0;
  // The player wishes for them. The device asks him to allow them, or leads him to where he can. Once he has,
  // onRegistered comes again: the server hears of it.
  virtual void Allow() = 0;
  // The number at the app's icon.
  virtual void SetBadge(int count) = 0;
};

}  // namespace Platform

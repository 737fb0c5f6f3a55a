#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Platform {

// Knows which advert or link has brought the player to the app.
class Attribution {
 public:
  // The service on this device. Apps and tests may put another function here.
  static std::unique_ptr<Attribution> (*Make)();
  virtual ~Attribution() = default;

  std::function<void(const std::string& data)> onConversionData;  // what led to the installation
  std::function<void(const std::string& data)> onAppOpened;       // the link that has opened the app just now

  virtual void Start(const std::string& developerKey, const std::string& appId) = 0;
  virtual void Stop(bool stopped) = 0;
  virtual std::string InstallId() const = 0;
  virtual void SetUninstallToken(const std::string& pushToken) = 0;

  // The device may take its time with these, or never answer.
  virtual void AskAdvertisingId(std::function<void(const std::string& id)> answer) = 0;
  virtual void AskInstallReferrer(std::function<void(const std::string& referrer)> answer) = 0;  // empty when unknown
};

}  // namespace Platform

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Platform {

// Shows films that advertise something. Whoever watches one to the end gets a reward from the game server, which hears
// of it from the service.
class RewardedAds {
 public:
  // The service on this device. Apps and tests may put another function here.
  static std::unique_ptr<RewardedAds> (*Make)();
  virtual ~RewardedAds() = default;

  std::function<void(int code, const std::string& description)> onShowFailed;
  std::function<void(const std::string& placement)> onRewarded;
  std::function<void()> onClosed;
  std::function<void(bool available)> onAvailabilityChanged;

  virtual void SetMetaData(const std::string& key, const std::string& value) = 0;
  virtual void Start(const std::string& appKey) = 0;
  virtual void SetUser(const std::string& accountId) = 0;
  virtual void SetConsent(bool given) = 0;

  virtual bool IsReady() const = 0;
  // Whether the player has seen enough of them at this place.
  virtual bool IsCapped(const std::string& placement) const = 0;
  // What the service tells the game server along with the reward.
  virtual void SetServerParameters(const std::map<std::string, std::string>& parameters) = 0;
  virtual void Show(const std::string& placement) = 0;
  virtual void SetAppPaused(bool paused) = 0;
};

}  // namespace Platform

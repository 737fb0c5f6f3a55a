#pragma once

#include "IntegratedAdsUtils.h"
#include "casino/services/IExternalServicesManager.h"

namespace Vorq::Casino {

// Films that advertise something. Whoever watches one gets a reward, which the game server grants.
class IIntegratedAdsProxy {
 public:
  virtual ~IIntegratedAdsProxy() = default;

  // That of the app. Empty where there is none.
  static Ref<IIntegratedAdsProxy> Instance() {
    const auto services = IExternalServicesManager::Instance();
    return services ? services->IntegratedAdsProxy() : nullptr;
  }
  // Whether a film can be watched at this place now.
  static bool Offers(AdType adType) {
    const auto adverts = Instance();
    return adverts && adverts->CheckAvailability(adType);
  }

  // Whether the player wants adverts that are not made for him.
  virtual bool PersonalizationOptOut() const = 0;
  virtual void SetAdvertiserTracking(bool enabled) = 0;

  // Whether the server offers one at this place now, and whether there is also a film that can be shown at once.
  virtual bool CheckLocalAvailability(AdType adType) const = 0;
  virtual bool CheckAvailability(AdType adType) const = 0;
  // What the place pays, in its own unit: coins, a factor, milliseconds. -1 when the server has not said it.
  virtual int GetAdRewardAmount(AdType adType) const = 0;

  virtual bool IsPlaying() const = 0;
  // With what the server has to know for the reward, such as {"machineId": id} of the game that is to be unlocked.
  virtual void ShowRewardAd(AdType adType, const std::map<std::string, std::string>& extraParams = {}) = 0;
  // Once more at the place of the last one.
  virtual bool CheckReplayAvailability() const = 0;
  virtual void ReplayRewardAd() = 0;

  Event<> AdOpened;
  Event<> AdClosed;
  Event<> AdWatched;  // to its end, and closed: the server will hear of it
  Event<> AdAvailabilityChanged;
  Event<> AdFailed;  // it could not be shown, or earns nothing
};

}  // namespace Vorq::Casino

#pragma once

#include "IIntegratedAdsProxy.h"
#include "platform/services/RewardedAds.h"

namespace Vorq::Casino {

using Integration::INetworkData;

class IntegratedAdsProxy : public Component, public virtual IIntegratedAdsProxy {
 public:
  void Init();
  // Every message of the server comes by here.
  void UpdateData(const INetworkData& message);

  bool PersonalizationOptOut() const override { return personalizationOptOut; }
  void SetAdvertiserTracking(bool enabled) override;

  bool CheckLocalAvailability(AdType adType) const override;
  bool CheckAvailability(AdType adType) const override;
  int GetAdRewardAmount(AdType adType) const override;

  bool IsPlaying() const override { return isPlaying; }
  void ShowRewardAd(AdType adType, const std::map<std::string, std::string>& extraParams) override;
  bool CheckReplayAvailability() const override { return CheckAvailability(lastPlayed); }
  void ReplayRewardAd() override { Show(lastPlayed); }

  void Update() override;

 protected:
  void OnApplicationPause(bool paused) override;

 private:
  // What the server offers at a place.
  struct LocalAdPlacement {
    bool Available = false;
    int Reward = -1;
  };

  void TakeOffers(const INetworkData& buttonDetails);
  void TakeLogin(const INetworkData& data);
  void TakeReward(const INetworkData& data);
  void UpdateAvailability();

  void Show(AdType adType);
  void ShowFailed(int code, const std::string& description);
  Routine CloseAfterAWhile();
  void Closed();
  void TellWhetherWatched();
  void GiveDashBack();

  std::unique_ptr<Platform::RewardedAds> ads;  // none where adverts are not supported
  bool isInitialized = false;                  // the player may see adverts
  std::string viewer;                          // the account that the films pay
  bool isPlaying = false;
  bool isWatched = false;  // to its end, though it may not be closed yet
  bool hasDash = false;    // the film is for the game that the player is in
  bool personalizationOptOut = false;
  std::map<AdType, LocalAdPlacement> localAdPlacements;
  std::map<AdType, bool> storedAvailability;
  double lastCheck = 0;
  AdType lastPlayed = AdType::BingoPlay;
  std::map<std::string, std::string> requestParams;
  double filmStart = 0;
  RoutineHandle closing;
};

}  // namespace Vorq::Casino

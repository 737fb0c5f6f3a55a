#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

using Integration::INetworkData;

enum class CasinoLoadingState { Login, NetworkConnecting, LoadingAssetManifests, LoadingAssets, AppAssetsFailedToLoad };

// The screen that the player sees until the casino is there.
class ICasinoLoader {
 public:
  virtual ~ICasinoLoader() = default;

  // Whether it still covers the casino, which may have opened behind it.
  static bool IsSeen() { return bool(World::Instance().Root().GetBelow<ICasinoLoader>()); }

  virtual void SetState(CasinoLoadingState state) = 0;
  // The texts that keep the player company.
  virtual void SetMarketingTexts(const INetworkData& receivedData) = 0;
  virtual void SetThemedSkinAssetId(const std::string& assetId) = 0;
  virtual void ShowThemedSkin() = 0;
  // This app is too old, or the server has something to say first. Nothing goes on behind it.
  virtual void SetForcedUpdatePopup(const INetworkData& receivedData) = 0;

  virtual void StartAnalytics() = 0;
  virtual void StopAnalytics() = 0;

  virtual void Hide() = 0;
  virtual void SetActive(bool active) = 0;
  virtual void Destroy() = 0;

  // After something could not be loaded: the player wants to try again, and the popup has gone.
  Event<> AssetsFailedPopupConfirm;
  Event<> AssetsFailedPopupHidden;
  Event<> LoadScreenHiddenEvent;
};

}  // namespace Vorq::Casino

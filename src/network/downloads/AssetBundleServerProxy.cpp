#include "AssetBundleServerProxy.h"

namespace Vorq::Network {

static const Registered<AssetBundleServerProxy> registeredAssetBundleServerProxy;

static constexpr int defaultConcurrentDownloadLimit = 6;
static constexpr float assetBundleMaxStallTime = 5;           // seconds
static constexpr float completedAssetBundleMaxStallTime = 2;  // once all announced bytes are there

void AssetBundleServerProxy::Connect() {
  if (State() == ServerProxyState::Disconnected) TriggerConnected();
}

void AssetBundleServerProxy::SignalReady() {
  concurrentDownloadLimit = concurrentDownloadsLimit.value_or(defaultConcurrentDownloadLimit);
  TriggerReady();
}

bool AssetBundleServerProxy::RequestHasStalled(const Download& download) const {
  const bool isIncomplete = download.FileSize() > static_cast<std::int64_t>(download.Response().downloadedBytes);
  return download.StallTime() > (isIncomplete ? assetBundleMaxStallTime : completedAssetBundleMaxStallTime);
}

}  // namespace Vorq::Network

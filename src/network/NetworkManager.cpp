#include "NetworkManager.h"

#include "AuthenticatedServerProxy.h"
#include "analytics/AnalyticsManager.h"
#include "base/ErrorLogger.h"
#include "downloads/AssetBundleServerProxy.h"
#include "integration/bundles/IAssetBundleManager.h"

namespace Vorq::Network {

using namespace Integration;

static const Registered<NetworkManager> registeredNetworkManager;

void NetworkManager::OnCreated() {
  Component::OnCreated();
  auto& logger = ErrorLogger::Instance();
  logger.SessionLogStartedEvent.Add(this, &NetworkManager::SessionLogStartedHandler);
  logger.SessionLogStoppingEvent.Add(this, &NetworkManager::SessionLogStoppingHandler);

  auto& bundles = Owner().Add<AssetBundleServerProxy>();
  auto& files = Owner().Add<FileDownloadServerProxy>();
  bundles.DownloadStalledEvent.Add(this, &NetworkManager::DownloadStalledHandler);
  files.DownloadStalledEvent.Add(this, &NetworkManager::DownloadStalledHandler);
  serverProxies = {&Owner().Add<AuthenticatedServerProxy>(), &bundles, &files};
}

void NetworkManager::Init() {
  for (const auto& proxy : serverProxies) proxy->Connect();
  IAssetBundleManager::Instance();  // from now on it waits for the game server, to ask where the bundles are
}

void NetworkManager::DownloadStalledHandler(const std::string& url) {
  AnalyticsManager::SendFileDownloadStalledEvent(url);
}

void NetworkManager::SessionLogStartedHandler(const std::string& id) {
  AnalyticsManager::SendEvent(AnalyticsManager::OpenParameters{id, "Log SessionId: " + id, id});
}

void NetworkManager::SessionLogStoppingHandler(const std::string& id) {
  AnalyticsManager::SendEvent(AnalyticsManager::CloseParameters{id, "Log SessionId: " + id, id, {}});
}

Ref<IServerProxy> NetworkManager::SelectProxy(ServerProxy selectedProxy) const {
  const auto place = static_cast<size_t>(selectedProxy);
  return place < serverProxies.size() ? serverProxies[place] : nullptr;
}

}  // namespace Vorq::Network

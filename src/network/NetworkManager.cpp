#include "NetworkManager.h"

#include "AuthenticatedServerProxy.h"
#include "downloads/AssetBundleServerProxy.h"
#include "integration/bundles/IAssetBundleManager.h"

namespace Vorq::Network {

using namespace Integration;

static const Registered<NetworkManager> registeredNetworkManager;

void NetworkManager::OnCreated() {
  Component::OnCreated();
  serverProxies = {&Owner().Add<AuthenticatedServerProxy>(), &Owner().Add<AssetBundleServerProxy>(),
                   &Owner().Add<FileDownloadServerProxy>()};
}

void NetworkManager::Init() {
  for (const auto& proxy : serverProxies) proxy->Connect();
  IAssetBundleManager::Instance();  // from now on it waits for the game server, to ask where the bundles are
}

Ref<IServerProxy> NetworkManager::SelectProxy(ServerProxy selectedProxy) const {
  const auto place = static_cast<size_t>(selectedProxy);
  return place < serverProxies.size() ? serverProxies[place] : nullptr;
}

}  // namespace Vorq::Network

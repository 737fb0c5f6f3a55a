#pragma once

#include "integration/INetworkManager.h"

namespace Vorq::Network {

// Holds the ways to the servers for as long as the app runs.
class NetworkManager : public Component, public virtual Integration::INetworkManager {
 public:
  void Init() override;
  Ref<Integration::IServerProxy> SelectProxy(Integration::ServerProxy selectedProxy) const override;

 protected:
  void OnCreated() override;

 private:
  void DownloadStalledHandler(const std::string& url);
  // The server's makers find the log by its id.
  void SessionLogStartedHandler(const std::string& id);
  void SessionLogStoppingHandler(const std::string& id);

  std::vector<Ref<Integration::IServerProxy>> serverProxies;  // by ServerProxy
};

}  // namespace Vorq::Network

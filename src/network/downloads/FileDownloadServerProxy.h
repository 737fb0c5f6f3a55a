#pragma once

#include <deque>

#include "Download.h"
#include "integration/IServerProxy.h"

namespace Vorq::Network {

using Integration::ServerProxyState;

// Fetches files from the web. Requests wait in a queue, and the same address is fetched once however many ask for it.
// Bundles come this way; single pictures are fetched where they are shown.
class FileDownloadServerProxy : public Component, public virtual Integration::IServerProxy {
 public:
  ServerProxyState State() const override { return state; }
  bool MaintainsConnection() const override { return false; }
  void Connect() override;
  void CallServer(const INetworkData& requestData) override;
  bool CancelServerRequest(const std::string& url) override;

  Event<const std::string&> DownloadStalledEvent;  // the address

 protected:
  void Update() override;
  void TriggerConnected();
  void TriggerReady();
  virtual bool RequestHasStalled(const Download&) const { return false; }

  int concurrentDownloadLimit = 0;  // 0 or less: none
  int stallErrorLimit = 0;          // how many stalls of one download are reported; less than 0: all

 private:
  void WatchPending();
  void StartQueued();

  ServerProxyState state = ServerProxyState::Disconnected;
  std::deque<std::unique_ptr<Download>> queuedRequests;
  std::vector<std::unique_ptr<Download>> pendingRequests;
};

}  // namespace Vorq::Network

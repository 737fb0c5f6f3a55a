#pragma once

#include "FileDownloadServerProxy.h"

namespace Vorq::Network {

// Fetches bundles from the content server. The list of bundles comes first: until it is known, the proxy is not ready.
class AssetBundleServerProxy : public FileDownloadServerProxy {
 public:
  void Connect() override;
  // All lists have arrived. From now on only so many downloads run at once.
  void SignalReady();

  std::optional<int> concurrentDownloadsLimit;  // as the game server has it
  void SetStallErrorLimit(int limit) { stallErrorLimit = limit; }

 protected:
  bool RequestHasStalled(const Download& download) const override;
};

}  // namespace Vorq::Network

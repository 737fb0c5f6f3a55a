#pragma once

#include <memory>

#include "base/INetworkData.h"
#include "platform/net/HttpRequest.h"

namespace Vorq::Network {

using Integration::INetworkData;

// What becomes of a download.
struct DownloadHandler {
  // For a bundle: its name in the cache, and its version. Without a version it is fetched past the cache.
  std::optional<Platform::HttpRequest::CachedBundle> bundle;
  // Asks the server and everybody on the way for a fresh copy.
  bool preventCaching = false;
};

// The request for a download, as the download proxies take it. The name comes back with every event.
INetworkData DownloadRequest(const std::string& url, const std::string& name, const DownloadHandler& handler);

// A download that a proxy has queued or sent.
class Download {
 public:
  Download(const INetworkData& requestData, int stallReports);

  void Send();
  void Abort() { request->Abort(); }
  // Drops the line, to send the request again: nothing has arrived for too long.
  void MarkStalled();
  bool IsStalled() const { return isStalled; }
  // Whoever waits for it is to hear some day that it does not come.
  bool IsHopeless() const { return isStalled && restarts >= mostRestarts; }
  // It can be sent again. True when this stall is to be reported.
  bool PrepareRestart();

  const Platform::HttpResponse& Response() const { return request->Response(); }
  int FileSize() const;  // as announced; -1 when it was not
  // Counts how long nothing has arrived.
  void TickDataReceived();
  float StallTime() const { return stallTime; }

  // What the proxy tells about it: "DOWNLOAD_PROGRESS", then "DOWNLOAD_COMPLETE".
  INetworkData Message(const std::string& status) const;
  INetworkData ErrorMessage() const;
  // What such a message carries.
  static const Platform::HttpResponse& ResponseOf(const INetworkData& message);

  const std::string url, name;
  bool headersReceived = false;  // of the line that is open now
  bool isReported = false;       // that it has begun

 private:
  DownloadHandler handler;
  std::shared_ptr<Platform::HttpRequest> request;
  std::uint64_t lastStallByteCount = 0;
  float stallTime = 0;  // seconds
  int remainingStallReports;
  static constexpr int mostRestarts = 10;  // after a minute and more in which next to nothing has arrived
  int restarts = 0;
  bool isStalled = false;
};

}  // namespace Vorq::Network

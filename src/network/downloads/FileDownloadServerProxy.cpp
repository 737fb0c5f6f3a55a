/*
 * Queues file downloads, runs them side by side up to a limit and reports how they end. CallServer
 * only fills queuedRequests; Update moves entries to pendingRequests, sends them and watches them
 * until their response is done. A stalled download goes back to the queue unless it is hopeless;
 * the others leave with an error or a completion message.
 */
#include "FileDownloadServerProxy.h"

#include "platform/Log.h"

namespace Vorq::Network {

static const Registered<FileDownloadServerProxy> registeredFileDownloadServerProxy;

void FileDownloadServerProxy::Connect() {
  if (state != ServerProxyState::Disconnected) return;
  TriggerConnected();
  TriggerReady();
}

void FileDownloadServerProxy::TriggerConnected() {
  state = ServerProxyState::Connected;
  ServerConnectedEvent();
}

void FileDownloadServerProxy::TriggerReady() {
  state = state | ServerProxyState::Ready;
  ServerReadyEvent();
}

static bool Has(const auto& downloads, const std::string& url) {
  return std::any_of(downloads.begin(), downloads.end(), [&](const auto& each) { return each->url == url; });
}

void FileDownloadServerProxy::CallServer(const INetworkData& requestData) {
  // Built first because the address to compare comes from the Download; a duplicate is dropped on
  // return.
  auto download = std::make_unique<Download>(requestData, stallErrorLimit);
  if (Has(queuedRequests, download->url) || Has(pendingRequests, download->url)) return;
  queuedRequests.push_back(std::move(download));
}

bool FileDownloadServerProxy::CancelServerRequest(const std::string& url) {
  for (const auto& download : pendingRequests) {
    if (download->url != url) continue;
    // The entry stays in pendingRequests until WatchPending finds its response done.
    download->Abort();
    return true;
  }
  return false;
}

void FileDownloadServerProxy::Update() {
  // Ended downloads give up their places first, so that StartQueued can fill them in the same
  // update.
  WatchPending();
  StartQueued();
}

// Everybody is told of the progress first. Whoever hears that a download has ended may ask for the next one at once.
void FileDownloadServerProxy::WatchPending() {
  for (size_t i = 0; i < pendingRequests.size(); ++i) {
    Download& download = *pendingRequests[i];
    const bool isDone = download.Response().isDone;
    if (download.headersReceived) {
      download.TickDataReceived();
      if (!isDone && RequestHasStalled(download)) download.MarkStalled();
    } else if (isDone || download.FileSize() >= 0) {
      download.headersReceived = true;
      if (!std::exchange(download.isReported, true)) ServerMessageEvent(download.Message("DOWNLOAD_PROGRESS"));
    }
  }
  // The index moves on only past a running download: erasing place 0 of two puts the second one at
  // 0, where it is looked at next.
  for (size_t i = 0; i < pendingRequests.size();) {
    Download& download = *pendingRequests[i];
    if (!download.Response().isDone) {
      ++i;
    } else if (download.IsStalled() && !download.IsHopeless()) {
      Platform::Log::Warning("Download for URL " + download.url + " detected as stalled, restarting...");
      // Behind those that wait. Else a few files that do not come would keep the player from a game that does.
      queuedRequests.push_back(std::move(pendingRequests[i]));
      pendingRequests.erase(pendingRequests.begin() + static_cast<std::ptrdiff_t>(i));
      // The reference still holds, as the queue now owns the same Download.
      if (download.PrepareRestart()) DownloadStalledEvent(download.url);
    } else {
      // Taken out before the event, so that a listener can ask for the same address again without
      // being turned away as a duplicate.
      const auto ended = std::move(pendingRequests[i]);
      pendingRequests.erase(pendingRequests.begin() + static_cast<std::ptrdiff_t>(i));
      if (ended->Response().HasFailed()) {
        ServerErrorEvent(ended->ErrorMessage());
      } else {
        ServerMessageEvent(ended->Message("DOWNLOAD_COMPLETE"));
      }
    }
  }
}

void FileDownloadServerProxy::StartQueued() {
  const bool isLimited = concurrentDownloadLimit > 0;
  // With a limit of 2 and one download pending, one of three waiting is started; a limit of 0 or
  // less starts them all.
  while (!queuedRequests.empty() &&
         (!isLimited || pendingRequests.size() < static_cast<size_t>(concurrentDownloadLimit))) {
    pendingRequests.push_back(std::move(queuedRequests.front()));
    queuedRequests.pop_front();
    pendingRequests.back()->Send();
  }
}

}  // namespace Vorq::Network

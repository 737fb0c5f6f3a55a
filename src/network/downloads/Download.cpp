#include "Download.h"

#include <charconv>

#include "base/TakeValue.h"
#include "engine/Engine.h"

namespace Vorq::Network {

using namespace Integration;

INetworkData DownloadRequest(const std::string& url, const std::string& name, const DownloadHandler& handler) {
  return ObjectData("", {StringData("url", url), StringData("filename", name), RawData("downloadHandler", handler)});
}

Download::Download(const INetworkData& requestData, int stallReports)
    : url(TextOf(requestData["url"])), name(TextOf(requestData["filename"])), remainingStallReports(stallReports) {
  const INetworkData handlerData = requestData["downloadHandler"];
  const std::any given = handlerData ? handlerData.GetRawData() : std::any();
  if (const auto known = std::any_cast<DownloadHandler>(&given)) handler = *known;
}

void Download::Send() {
  request = Platform::HttpRequest::Make(url);
  request->bundle = handler.bundle;
  if (handler.preventCaching) {
    request->headers = {{"Cache-Control", "max-age=0, no-cache, no-store"}, {"Pragma", "no-cache"}};
  }
  request->Send();
}

void Download::MarkStalled() {
  if (std::exchange(isStalled, true)) return;
  request->Abort();
}

bool Download::PrepareRestart() {
  const bool isStallReported = remainingStallReports != 0;
  if (remainingStallReports > 0) --remainingStallReports;
  ++restarts;
  isStalled = headersReceived = false;  // the new line takes its time, too
  lastStallByteCount = 0;
  stallTime = 0;
  return isStallReported;
}

int Download::FileSize() const {
  int size = -1;
  if (const auto length = Response().Header("Content-Length")) {
    std::from_chars(length->data(), length->data() + length->size(), size);
  }
  return size;
}

void Download::TickDataReceived() {
  const std::uint64_t count = Response().downloadedBytes;
  if (Response().isDone || Response().isBeingRead || count != lastStallByteCount) {
    stallTime = 0;
    lastStallByteCount = count;
  } else {
    stallTime += Clock::FrameTime();  // not the time that the app itself has missed
  }
}

INetworkData Download::Message(const std::string& status) const {
  return ObjectData("", {StringData("url", url), StringData("status", status), StringData("filename", name),
                         IntData("filesize", FileSize()), RawData("object", request)});
}

INetworkData Download::ErrorMessage() const {
  return ObjectData("", {StringData("url", url), StringData("filename", name), StringData("error", Response().error)});
}

const Platform::HttpResponse& Download::ResponseOf(const INetworkData& message) {
  return std::any_cast<std::shared_ptr<Platform::HttpRequest>>(message["object"].GetRawData())->Response();
}

}  // namespace Vorq::Network

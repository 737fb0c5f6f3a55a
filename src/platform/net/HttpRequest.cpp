/*
 * Carries out web requests with curl, a slice per frame, and leaves only the reading of bundles to
 * other threads. Send() tries the cache and then waits in Poll() until neither the server nor the
 * file is paused. StartTransfer() hands the transfer to the shared Transfers(), whose poller feeds
 * TakeHeader() and TakeBytes() and reports the end to TransferEnded(). From there it goes on to
 * the next address, to the unpacking of a bundle or to Finish(), which ends the polling.
 */
#include "HttpRequest.h"

#include <curl/curl.h>
#include <openssl/ssl.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <future>
#include <stdexcept>
#include <utility>
#include <vector>

#include "Certificates.h"
#include "NetSettings.h"
#include "RetryPause.h"
#include "WebAddress.h"
#include "platform/Log.h"
#include "platform/LowerCase.h"
#include "platform/MainThread.h"
#include "platform/bundles/BundleCache.h"
#include "platform/device/Device.h"

namespace Platform {

std::optional<std::string> HttpResponse::Header(std::string_view name) const {
  const auto found = headers.find(LowerCase(name));
  if (found == headers.end()) return {};
  return found->second;
}

// With 500 bytes of an announced 2000 it gives 0.25. A length that is missing or no number leaves
// size at 0, and progress stays at 0 until isDone.
float HttpResponse::Progress() const {
  if (isDone) return 1;
  const std::string length = Header("content-length").value_or("");
  std::uint64_t size = 0;
  std::from_chars(length.data(), length.data() + length.size(), size);
  return size == 0 ? 0 : std::min(1.0f, static_cast<float>(downloadedBytes) / static_cast<float>(size));
}

HttpRequest::Content HttpRequest::Form(const std::map<std::string, std::string>& fields) {
  const auto escape = [](const std::string& text) {
    char* escaped = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
    const std::string copy = escaped;
    curl_free(escaped);
    return copy;
  };
  std::string form;
  for (const auto& [name, value] : fields) form += (form.empty() ? "" : "&") + escape(name) + "=" + escape(value);
  return {form, "application/x-www-form-urlencoded"};
}

namespace {

constexpr int mostRedirects = 5;
constexpr long mostConnections = 8;  // to one server; what else is asked of it waits

using Archive = std::shared_ptr<const BundleArchive>;

// Both run in a thread of their own, because reading and checking a large bundle takes longer than a frame.
Archive ReadCachedBundle(const BundleCache& cache, const HttpRequest::CachedBundle& wanted) {
  std::optional<std::string> bytes = cache.Load(wanted.name, wanted.version);
  return bytes ? std::make_shared<const BundleArchive>(std::move(*bytes)) : nullptr;
}

Archive OpenBundle(std::string bytes, const std::optional<BundleCache>& cache,
                   const HttpRequest::CachedBundle& wanted) {
  // A zero version means that none was asked for: the bytes are then neither hashed nor stored,
  // and both sides of the comparison are zero.
  const bool hasVersion = !wanted.version.IsZero();
  const Hash128 version = hasVersion ? Hash128::Of(bytes) : Hash128();
  if (version != wanted.version) {
    throw std::runtime_error("its SHA-256 begins with " + version.Text() + " in place of " + wanted.version.Text());
  }
  const auto archive = std::make_shared<const BundleArchive>(std::move(bytes));
  try {
    if (hasVersion && cache) cache->Store(wanted.name, wanted.version, archive->Bytes());
  } catch (const std::exception& fault) {  // the player can play on, and it is downloaded again next time
    PostToMainThread([text = std::string(fault.what())] { Log::Warning(text); });
  }
  return archive;
}

// What looks after a request that is underway.
struct Underway : Poller {
  // Counts itself for as long as it exists, so resetting a request's poller also takes it out of
  // AnyUnderway().
  explicit Underway(std::function<void()> poll) : Poller(std::move(poll)) { ++count; }
  ~Underway() { --count; }

  static inline int count = 0;
};

class Request final : public HttpRequest {
 public:
  explicit Request(const std::string& url) : url(url), server(url.substr(0, url.find('/', 8))), file(url) {}
  ~Request() override { Stop(); }

  void Send() override;
  void Abort() override;
  void TransferEnded(CURLcode result);

  // Takes what had to wait for a new frame.
  void GoOn();
  // Its connection is dead. What it has sent may have arrived, so only a question is asked again.
  void StartAnew();
  void StopTransfer();

 private:
  void Poll();
  void Start();
  void StartTransfer(const std::string& address);
  void Fail(const std::string& fault);
  void Finish();
  void Stop();

  static CURLcode TrustAuthorities(CURL*, void* context, void*);
  static size_t TakeHeader(char* data, size_t, size_t size, void* request);
  static size_t TakeBytes(char* data, size_t, size_t size, void* request);

  std::string url;
  RetryPause server;
  RetryPause file;
  std::optional<Underway> poller;  // from Send() to the end
  std::future<Archive> opening;    // gives nothing when the cache turns out not to have it
  CURL* transfer = nullptr;
  curl_slist* headerLines = nullptr;
  int redirects = 0;
  bool isSecure = false;
  bool isHeld = false;  // until the next frame
};

std::vector<Request*> running;                   // those with a transfer
std::chrono::steady_clock::time_point frameEnd;  // what arrives later waits: the picture comes first

CURLM* MakeTransfers() {
  CURLM* made = curl_multi_init();
  curl_multi_setopt(made, CURLMOPT_MAX_HOST_CONNECTIONS, mostConnections);
  return made;
}

// All running transfers; they share their connections.
CURLM* Transfers() {
  static CURLM* transfers = (curl_global_init(CURL_GLOBAL_DEFAULT), MakeTransfers());
  // Each transfer leaves the old multi handle before that is cleaned up, and starts anew only when
  // the next one is in place. Cleaning up closes the connections kept for reuse, which the sleep
  // may have killed.
  static const Notice<>::Listener renews{Device::Woke, [] {
                                           const std::vector<Request*> broken = running;
                                           for (Request* each : broken) each->StopTransfer();
                                           curl_multi_cleanup(std::exchange(transfers, MakeTransfers()));
                                           for (Request* each : broken) each->StartAnew();
                                         }};
  static const Poller poller([] {
    // Set before anything arrives, since both GoOn() and curl_multi_perform() may call
    // TakeBytes(), which holds back data after these 5 milliseconds.
    frameEnd = std::chrono::steady_clock::now() + std::chrono::milliseconds(5);
    // Over a copy, because a transfer that ends here is erased from running and may add a new one.
    for (Request* each : std::vector(running)) each->GoOn();
    int left = 0;
    curl_multi_perform(transfers, &left);
    while (const CURLMsg* message = curl_multi_info_read(transfers, &left)) {
      void* request = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
      // The result is passed by value: TransferEnded() gives up the handle, and message is not
      // valid after that.
      static_cast<Request*>(request)->TransferEnded(message->data.result);
    }
  });
  return transfers;
}

void Request::Send() {
  Stop();
  response = {};
  const auto& cache = BundleCache::Current();
  if (bundle && cache && cache->Has(bundle->name, bundle->version)) {
    opening = std::async(std::launch::async, &ReadCachedBundle, *cache, *bundle);
  }
  poller.emplace([this] { Poll(); });
  Poll();
}

void Request::Poll() {
  if (opening.valid()) {
    if (opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    try {
      // get() leaves the future empty. If the cache gave nothing, the next Poll() therefore takes
      // the other branch and downloads. A bundle that was just downloaded comes through here too.
      response.bundle = opening.get();
      if (response.bundle) Finish();
    } catch (const std::exception& fault) {
      Fail(fault.what());
    }
  } else if (!transfer && server.IsOver() && file.IsOver()) {
    server.BeginAttempt();
    file.BeginAttempt();
    Start();
  }
}

void Request::Start() {
  redirects = 0;
  isSecure = false;
  StartTransfer(url);
}

void Request::StartAnew() {
  if (post) return Fail("the device has slept");
  Start();
}

void Request::StartTransfer(const std::string& address) {
  try {
    // Start() sets isSecure to false, so the first address passes. After that a redirect may go
    // from http to https but not back, not even to this machine.
    const bool wasSecure = std::exchange(isSecure, WebAddress(address, "http").isSecure);
    if (wasSecure && !isSecure) throw std::runtime_error("the server leads to an insecure address");
  } catch (const std::exception& fault) {
    return Fail(fault.what());
  }
  response = {};
  transfer = curl_easy_init();
  curl_easy_setopt(transfer, CURLOPT_PRIVATE, this);
  curl_easy_setopt(transfer, CURLOPT_URL, address.c_str());
  curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, isSecure ? "https" : "http");
  curl_easy_setopt(transfer, CURLOPT_NOPROXY, "localhost,127.0.0.1");
  curl_easy_setopt(transfer, CURLOPT_QUICK_EXIT, 1L);  // an abort does not wait for the look-up of a name
  curl_easy_setopt(transfer, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(NetSettings::connectSeconds * 1000));
  curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_LIMIT, 1L);
  curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_TIME, static_cast<long>(NetSettings::silenceSeconds));
  // This catches a length that the server announces; TakeBytes() catches an answer that grows past
  // the limit without one.
  curl_easy_setopt(transfer, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(sizeLimit));
  curl_easy_setopt(transfer, CURLOPT_CAINFO, nullptr);
  curl_easy_setopt(transfer, CURLOPT_CAPATH, nullptr);
  curl_easy_setopt(transfer, CURLOPT_CA_CACHE_TIMEOUT, 0L);  // it would bring back those of an earlier request
  curl_easy_setopt(transfer, CURLOPT_SSL_CTX_FUNCTION, &TrustAuthorities);
  curl_easy_setopt(transfer, CURLOPT_HEADERFUNCTION, &TakeHeader);
  curl_easy_setopt(transfer, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, &TakeBytes);
  curl_easy_setopt(transfer, CURLOPT_WRITEDATA, this);

  for (const auto& [name, value] : headers) {
    headerLines = curl_slist_append(headerLines, (name + ": " + value).c_str());
  }
  if (post) {
    headerLines = curl_slist_append(headerLines, ("Content-Type: " + post->type).c_str());
    headerLines = curl_slist_append(headerLines, "Expect:");  // without asking first whether the server wants it
    // Before the bytes, because curl copies as many as this says; without it the copy would end at
    // the first zero byte.
    curl_easy_setopt(transfer, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(post->bytes.size()));
    curl_easy_setopt(transfer, CURLOPT_COPYPOSTFIELDS, post->bytes.c_str());
  }
  // curl does not copy this list, so it lives in headerLines until StopTransfer() has cleaned up
  // the handle.
  curl_easy_setopt(transfer, CURLOPT_HTTPHEADER, headerLines);
  curl_multi_add_handle(Transfers(), transfer);
  running.push_back(this);
}

void Request::GoOn() {
  // Cleared before curl goes on, because curl_easy_pause() may call TakeBytes() at once, which may
  // set it again.
  if (!std::exchange(isHeld, false)) return;
  const CURLcode result = curl_easy_pause(transfer, CURLPAUSE_CONT);
  if (result != CURLE_OK) TransferEnded(result);
}

CURLcode Request::TrustAuthorities(CURL*, void* context, void*) {
  SSL_CTX_set1_cert_store(static_cast<SSL_CTX*>(context), TrustedAuthorities());
  return CURLE_OK;
}

size_t Request::TakeHeader(char* data, size_t, size_t size, void* request) {
  HttpResponse& response = static_cast<Request*>(request)->response;
  const std::string_view line(data, size);
  const size_t colon = line.find(':');
  if (line.starts_with("HTTP/")) {
    response.headers.clear();  // the last answer was a provisional one
  } else if (colon != line.npos) {
    // For "Content-Length: 12" first is 16 and end is 18, which leaves "12". For an empty value
    // end can lie before first, and std::max makes the length 0.
    const size_t first = std::min(line.find_first_not_of(" \t", colon + 1), size);
    const size_t end = line.find_last_not_of(" \t\r\n") + 1;
    response.headers[LowerCase(line.substr(0, colon))] = line.substr(first, std::max(first, end) - first);
  }
  return size;
}

size_t Request::TakeBytes(char* data, size_t, size_t size, void* taker) {
  Request& request = *static_cast<Request*>(taker);
  // Taking fewer bytes than offered ends the transfer with CURLE_WRITE_ERROR, which
  // TransferEnded() reports as an answer that is too long.
  if (request.response.downloadedBytes + size > request.sizeLimit) return 0;
  request.isHeld = std::chrono::steady_clock::now() > frameEnd;
  // curl offers the same bytes again after the pause, so nothing may be counted or stored before
  // this line.
  if (request.isHeld) return CURL_WRITEFUNC_PAUSE;
  if (request.response.body.empty()) {
    curl_off_t length = -1;  // when the server has not told it
    curl_easy_getinfo(request.transfer, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    request.response.body.reserve(static_cast<size_t>(std::max<curl_off_t>(length, 0)));
  }
  request.response.downloadedBytes += size;
  request.response.body.append(data, size);
  return size;
}

void Request::TransferEnded(CURLcode result) {
  long status = 0;
  const char* redirect = nullptr;
  curl_easy_getinfo(transfer, CURLINFO_RESPONSE_CODE, &status);
  curl_easy_getinfo(transfer, CURLINFO_REDIRECT_URL, &redirect);
  // A copy, because the text belongs to the handle that StopTransfer() cleans up.
  const std::string next = redirect ? redirect : "";
  StopTransfer();

  response.status = static_cast<int>(status);
  // A 404 shows that the server is well; Finish() then pauses the file alone.
  if (result != CURLE_OK || status >= 500) {
    server.Failed();
  } else {
    server.Succeeded();
  }
  if (result == CURLE_WRITE_ERROR || result == CURLE_FILESIZE_EXCEEDED) {
    Fail("the answer is longer than " + std::to_string(sizeLimit) + " bytes");
  } else if (result != CURLE_OK) {
    Fail(curl_easy_strerror(result));
  } else if (!next.empty() && !post) {
    // curl is not told to follow redirects, so each address is checked by StartTransfer(). Five
    // are followed and the sixth fails. A post is not sent on and ends as an error below.
    if (++redirects > mostRedirects) return Fail("the server leads from address to address");
    StartTransfer(next);
  } else if (status >= 300) {
    response.error = "the server answers with " + std::to_string(status);
    Finish();
  } else if (bundle) {
    response.isBeingRead = true;
    // The poller goes on, and Poll() picks up the archive. The body is moved into the thread, so
    // it is not kept twice.
    opening = std::async(std::launch::async, &OpenBundle, std::move(response.body), BundleCache::Current(), *bundle);
  } else {
    Finish();
  }
}

// The status stays as it was: a bundle with the wrong hash can end with status 200 and
// isNetworkError set.
void Request::Fail(const std::string& fault) {
  response.isNetworkError = true;
  response.error = fault;
  Finish();
}

void Request::Finish() {
  response.isDone = true;
  if (response.HasFailed()) {
    file.Failed();
  } else {
    file.Succeeded();
  }
  poller.reset();
}

// Does not go through Finish(), so an abort counts neither as a failure nor as a success for the
// pauses.
void Request::Abort() {
  if (!poller) return;
  Stop();
  response.isDone = response.isNetworkError = true;
  response.error = "the request was aborted";
}

void Request::StopTransfer() {
  if (!transfer) return;
  std::erase(running, this);
  isHeld = false;
  curl_multi_remove_handle(Transfers(), transfer);
  curl_easy_cleanup(std::exchange(transfer, nullptr));
  curl_slist_free_all(std::exchange(headerLines, nullptr));
}

void Request::Stop() {
  StopTransfer();
  // Waits for the thread if it is still reading, as the last future of std::async does.
  opening = {};
  poller.reset();
}

}  // namespace

bool HttpRequest::AnyUnderway() { return Underway::count > 0; }

std::unique_ptr<HttpRequest> (*HttpRequest::Make)(const std::string& url) = [](const std::string& url) {
  return std::unique_ptr<HttpRequest>(std::make_unique<Request>(url));
};

}  // namespace Platform

#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"

namespace Platform {

// What has come back to a request so far.
struct HttpResponse {
  bool isDone = false;
  // Nobody answered, the answer broke off or was not what was asked for, or the request was aborted.
  bool isNetworkError = false;
  int status = 0;  // of the server's answer, such as 404
  std::string error;

  std::map<std::string, std::string> headers;  // names in lower case
  std::uint64_t downloadedBytes = 0;
  bool isBeingRead = false;  // all of the bundle is here and is being unpacked
  std::string body;
  std::shared_ptr<const BundleArchive> bundle;  // in place of the body, when a bundle was asked for

  bool HasFailed() const { return isNetworkError || status >= 300; }
  // "Content-Length", however it is written. Empty when the server has not sent it.
  std::optional<std::string> Header(std::string_view name) const;
  float Progress() const;  // from 0 to 1
};

// One request to a web server: for a bundle, for a player's picture, with an error notice. Fill it in, send it, and ask
// it once per frame how far it is. Destroying it ends it.
//
// Servers that fail are left in peace for a while (see RetryPause), so whoever fails may ask again at once.
class HttpRequest {
 public:
  struct Content {
    std::string bytes;
    std::string type;  // "application/json"
  };
  // The fields of a form, as a web page sends them.
  static Content Form(const std::map<std::string, std::string>& fields);

  // A bundle that is fetched through the current cache: a version that is there causes no traffic, and then there are
  // no headers either. Without a version it is fetched past the cache.
  struct CachedBundle {
    std::string name;
    Hash128 version;
  };

  // A request to an address that begins with "https://", or with "http://" on this machine. Tests put another function
  // here.
  static std::unique_ptr<HttpRequest> (*Make)(const std::string& url);
  // Whether anything is still to come, or being unpacked.
  static bool AnyUnderway();
  virtual ~HttpRequest() = default;

  std::map<std::string, std::string> headers;
  std::optional<Content> post;  // without it the request is a GET
  std::optional<CachedBundle> bundle;
  std::uint64_t sizeLimit = 128 << 20;  // bytes; a longer answer is an error

  virtual void Send() = 0;
  // Ends it with an error.
  virtual void Abort() = 0;
  const HttpResponse& Response() const { return response; }

 protected:
  HttpResponse response;
};

}  // namespace Platform

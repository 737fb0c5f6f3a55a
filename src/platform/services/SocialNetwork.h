#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Platform {

// The social network with which players may log in, and whose friends they send gifts.
class SocialNetwork {
 public:
  struct AccessToken {
    std::string text;
    std::int64_t expires;  // by the wall clock
  };
  struct LoginResult {
    bool cancelled = false;
    std::string error = {};
  };
  // A gift, a request for help or an invitation. Without recipients the player chooses them.
  struct AppRequest {
    std::string title, message;
    std::vector<std::string> to, excluded;
  };
  struct AppRequestResult {
    std::string requestId;        // empty when nothing was sent
    std::vector<std::string> to;  // whom it reached
    std::map<std::string, std::string> raw;
  };

  // The network on this device. Apps and tests may put another function here.
  static std::unique_ptr<SocialNetwork> (*Make)();
  virtual ~SocialNetwork() = default;

  // The app is hidden behind a page of the network, or comes back.
  std::function<void(bool visible)> onAppVisible;

  // Ask IsStarted() how it went.
  virtual void Start(std::function<void()> finished) = 0;
  virtual bool IsStarted() const = 0;

  virtual void LogIn(const std::vector<std::string>& readPermissions,
                     std::function<void(const LoginResult& result)> finished) = 0;
  virtual void LogOut() = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual std::optional<AccessToken> Token() const = 0;

  virtual void Send(const AppRequest& request, std::function<void(const AppRequestResult& result)> finished) = 0;
  virtual void ShareLink(const std::string& url, std::function<void()> finished) = 0;
  // Pays in the network's own web shop. The answer is a JSON text.
  virtual void Pay(const std::string& product, const std::string& action, int quantity,
                   std::function<void(const std::string& answer)> finished) = 0;
  virtual void SetAdvertiserTracking(bool enabled) = 0;
};

}  // namespace Platform

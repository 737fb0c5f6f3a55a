#pragma once

#include <limits>

#include "StandIn.h"
#include "platform/services/SocialNetwork.h"

namespace Platform {

// A network in which the player has no account, unless a test opens one. Whoever is asked to log in gives up.
class LocalSocialNetwork final : public SocialNetwork, public StandIn<LocalSocialNetwork> {
 public:
  void Start(std::function<void()> finished) override;
  bool IsStarted() const override { return isStarted; }

  void LogIn(const std::vector<std::string>& readPermissions,
             std::function<void(const LoginResult& result)> finished) override;
  void LogOut() override;
  bool IsLoggedIn() const override { return token.has_value(); }
  std::optional<AccessToken> Token() const override { return token; }

  void Send(const AppRequest& request, std::function<void(const AppRequestResult& result)> finished) override;
  void ShareLink(const std::string& url, std::function<void()> finished) override;
  void Pay(const std::string& product, const std::string& action, int quantity,
           std::function<void(const std::string& answer)> finished) override;
  void SetAdvertiserTracking(bool enabled) override { isTracking = enabled; }

  // For an app with a server of its own: the player has an account, and whatever he sends reaches his friends.
  static inline bool hasFriends = false;
  // It never says that it has started.
  bool isSilent = false;
  // The player leaves the page on which he logs in or shares something, and nobody hears of it.
  bool isDeserted = false;
  // What the player logs in with, and what comes of requests and payments.
  std::optional<AccessToken> account =
      hasFriends ? std::optional(AccessToken{"practice", std::numeric_limits<std::int64_t>::max()}) : std::nullopt;
  AppRequestResult requestResult;
  std::string paymentAnswer;

  // What was asked for last.
  std::vector<std::string> permissions;
  AppRequest request;
  std::string sharedLink;
  std::string paidProduct;
  bool isTracking = false;

 private:
  bool isStarted = false;
  std::optional<AccessToken> token;
};

}  // namespace Platform

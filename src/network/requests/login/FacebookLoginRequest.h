#pragma once

#include "LoginParameters.h"

namespace Integration {

// Logs in with the account that the player has at the social network.
struct FacebookLoginRequest : ServerRequest {
  explicit FacebookLoginRequest(std::string accessToken, const std::optional<std::string>& appLinkURL = {});
  FacebookLoginRequest(std::string accessToken, const InstallDetails& install,
                       std::optional<bool> useLimitedLogin = {});
};

}  // namespace Integration

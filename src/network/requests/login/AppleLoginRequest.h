#pragma once

#include "LoginParameters.h"

namespace Integration {

// Logs in with the account that the player has at the maker of his phone.
struct AppleLoginRequest : ServerRequest {
  explicit AppleLoginRequest(std::string identityToken, std::optional<std::string> displayName = {},
                             const std::optional<InstallDetails>& install = {});
};

}  // namespace Integration

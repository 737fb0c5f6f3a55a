#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// After a lost connection: it is the same player, and this is where he was.
struct AuthenticateUserRequest : ServerRequest {
  // The game is empty in the lobby. Whoever is logged in at the social network has a token from there.
  AuthenticateUserRequest(const std::string& game, std::optional<std::string> userAccessToken);
};

}  // namespace Integration

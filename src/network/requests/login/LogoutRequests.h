#pragma once

#include "base/ServerRequest.h"
#include "base/commands/Session.h"

namespace Integration {

// The player has logged out at the social network, or at the maker of his phone.
struct FacebookLogoutRequest : ServerRequest {
  FacebookLogoutRequest() : ServerRequest(ServerCommands::LogoutFacebook) {}
};
struct AppleLogoutRequest : ServerRequest {
  AppleLogoutRequest() : ServerRequest(ServerCommands::LogoutApple) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// The mail with which the player confirms his address has not arrived.
struct ResendVerificationEmailRequest : ServerRequest {
  explicit ResendVerificationEmailRequest(std::string email)
      : ServerRequest(ServerCommands::ResendVerificationEmail, {StringData("email", std::move(email))}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Has a mail sent with which the player chooses a new password.
struct ForgotPasswordRequest : ServerRequest {
  explicit ForgotPasswordRequest(std::string email)
      : ServerRequest(ServerCommands::ForgotPassword, {StringData("email", std::move(email))}) {}
};

}  // namespace Integration

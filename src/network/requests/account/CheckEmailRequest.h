#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Asks whether an account has that address.
struct CheckEmailRequest : ServerRequest {
  explicit CheckEmailRequest(std::string email)
      : ServerRequest(ServerCommands::CheckEmail, {StringData("email", std::move(email))}) {}
};

}  // namespace Integration

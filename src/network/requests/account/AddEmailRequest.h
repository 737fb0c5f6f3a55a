#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Gives a guest account an address and a password to log in with.
struct AddEmailRequest : ServerRequest {
  AddEmailRequest(std::string email, std::string password)
      : ServerRequest(ServerCommands::AddEmail,
                      {StringData("email", std::move(email)), StringData("password", std::move(password))}) {}
};

}  // namespace Integration

/*
 * Builds a request from the address, the present password and the new one.
 */
#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Changes the password.
struct UpdatePasswordRequest : ServerRequest {
  // All three are strings, so the compiler does not notice when they are swapped.
  UpdatePasswordRequest(std::string email, std::string password, std::string newPassword)
      : ServerRequest(ServerCommands::UpdatePassword,
                      {StringData("email", std::move(email)), StringData("password", std::move(password)),
                       StringData("newPassword", std::move(newPassword))}) {}
};

}  // namespace Integration

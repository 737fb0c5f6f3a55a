#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// The code that has arrived at the player's phone.
struct VerifySmsRequest : ServerRequest {
  VerifySmsRequest(std::string number, std::string code)
      : ServerRequest(ServerCommands::VerifySms,
                      {StringData("number", std::move(number)), StringData("code", std::move(code))}) {}
};

}  // namespace Integration

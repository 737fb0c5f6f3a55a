#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Asks whether a phone number is one.
struct ValidateSmsRequest : ServerRequest {
  ValidateSmsRequest(std::string countryCode, std::string inputNumber)
      : ServerRequest(ServerCommands::ValidateSms, {StringData("countryCode", std::move(countryCode)),
                                                    StringData("inputNumber", std::move(inputNumber))}) {}
};

}  // namespace Integration

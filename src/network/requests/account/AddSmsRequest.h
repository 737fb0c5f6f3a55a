#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Adds a phone number to the account. The server may send a code there, to see that it is the player's.
struct AddSmsRequest : ServerRequest {
  AddSmsRequest(std::string formattedNumber, bool verifyNumber)
      : ServerRequest(ServerCommands::AddSms, {StringData("formattedNumber", std::move(formattedNumber)),
                                               BoolData("verifyNumber", verifyNumber)}) {}
  AddSmsRequest(std::string countryCode, std::string number, bool sendPromotions, bool verifyNumber)
      : ServerRequest(ServerCommands::AddSms,
                      {StringData("countryCode", std::move(countryCode)), StringData("inputNumber", std::move(number)),
                       BoolData("sendPromotions", sendPromotions), BoolData("verifyNumber", verifyNumber)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Whether offers may be sent to the player's phone.
struct SmsPromotionsRequest : ServerRequest {
  explicit SmsPromotionsRequest(bool sendPromotions)
      : ServerRequest(ServerCommands::SmsPromotions, {BoolData("sendPromotions", sendPromotions)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Referrals.h"

namespace Integration {

// The player was not invited by anybody.
struct ReferralCodeNoneRequest : ServerRequest {
  ReferralCodeNoneRequest() : ServerRequest(ServerCommands::ReferralCodeNone) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Referrals.h"

namespace Integration {

// Asks for the link with which the player invites others.
struct ReferralCodeRequest : ServerRequest {
  ReferralCodeRequest(std::string shareUrl, std::string imageUrl)
      : ServerRequest(ServerCommands::ReferralCode,
                      {StringData("shareUrl", std::move(shareUrl)), StringData("imageUrl", std::move(imageUrl))}) {}
};

}  // namespace Integration

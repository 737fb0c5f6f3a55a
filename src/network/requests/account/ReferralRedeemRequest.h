#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Referrals.h"

namespace Integration {

// The code with which somebody has invited the player.
struct ReferralRedeemRequest : ServerRequest {
  explicit ReferralRedeemRequest(std::string referralCode)
      : ServerRequest(ServerCommands::ReferralRedeem, {StringData("referralCode", std::move(referralCode))}) {}
};

}  // namespace Integration

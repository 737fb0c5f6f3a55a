#pragma once

#include "base/ServerRequest.h"
#include "base/commands/rewards/DailyBonus.h"

namespace Integration {

// Spins the wheel of the day.
struct DailyBonusCollectRequest : ServerRequest {
  explicit DailyBonusCollectRequest(bool facebookConnected)
      : ServerRequest(ServerCommands::DailyBonusCollect, {BoolData("facebookConnected", facebookConnected)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Spins the wheel of the day.
struct DailyBonusCollectRequest : ServerRequest {
  explicit DailyBonusCollectRequest(bool facebookConnected)
      : ServerRequest(ServerCommands::DailyBonusCollect, {BoolData("facebookConnected", facebookConnected)}) {}
};

}  // namespace Integration

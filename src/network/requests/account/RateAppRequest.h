#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Outreach.h"

namespace Integration {

// How many stars the player gives the app.
struct RateAppRequest : ServerRequest {
  explicit RateAppRequest(int rating) : ServerRequest(ServerCommands::RateApp, {IntData("rating", rating)}) {}
};

}  // namespace Integration

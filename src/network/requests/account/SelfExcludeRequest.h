#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// The player shuts himself out of the casino: for a while, or for good.
struct SelfExcludeRequest : ServerRequest {
  SelfExcludeRequest() : ServerRequest(ServerCommands::SelfExclude) {}
  explicit SelfExcludeRequest(std::int64_t duration)
      : ServerRequest(ServerCommands::SelfExclude, {LongData("duration", duration)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/Session.h"

namespace Integration {

// Asks whether the server is still there.
struct PingRequest : ServerRequest {
  PingRequest() : ServerRequest(ServerCommands::Ping) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Asks whether the server is still there.
struct PingRequest : ServerRequest {
  PingRequest() : ServerRequest(ServerCommands::Ping) {}
};

}  // namespace Integration

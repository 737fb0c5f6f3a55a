#pragma once

#include "base/ServerRequest.h"
#include "base/commands/Session.h"

namespace Integration {

// A command of the debug menu, which the server itself has put there.
struct DebugCommandRequest : ServerRequest {
  explicit DebugCommandRequest(std::string debugCommand)
      : ServerRequest(ServerCommands::DebugCommand, {StringData("command", std::move(debugCommand))}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Machines.h"

namespace Integration {

// The player leaves the game.
struct ReturnToLobby : ServerRequest {
  ReturnToLobby() : ServerRequest(ServerCommands::ReturnToLobby) {}
};

}  // namespace Integration

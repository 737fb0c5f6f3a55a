#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// The player leaves the game.
struct ReturnToLobby : ServerRequest {
  ReturnToLobby() : ServerRequest(ServerCommands::ReturnToLobby) {}
};

}  // namespace Integration

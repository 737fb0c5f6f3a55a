#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// The player leaves the tournament.
struct ExitTournamentRequest : ServerRequest {
  ExitTournamentRequest() : ServerRequest(ServerCommands::ExitTournament) {}
};

}  // namespace Integration

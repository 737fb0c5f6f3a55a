#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Tournaments.h"

namespace Integration {

// The player leaves the tournament.
struct ExitTournamentRequest : ServerRequest {
  ExitTournamentRequest() : ServerRequest(ServerCommands::ExitTournament) {}
};

}  // namespace Integration

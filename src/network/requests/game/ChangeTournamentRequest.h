#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Tournaments.h"

namespace Integration {

// The player goes to another tournament.
struct ChangeTournamentRequest : ServerRequest {
  explicit ChangeTournamentRequest(std::string tournamentId)
      : ServerRequest(ServerCommands::ChangeTournament, {StringData("tournamentId", std::move(tournamentId))}) {}
};

}  // namespace Integration

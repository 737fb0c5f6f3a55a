#pragma once

// Tournaments.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char ChangeTournament[] = "account/change/tournament";
inline constexpr char ExitTournament[] = "account/exit/tournament";

// What is presented to the player, one after the other.
inline constexpr char TournamentUnlocked[] = "TournamentUnlocked";

// New values.
inline constexpr char TournamentsActive[] = "TournamentsActive";
inline constexpr char TournamentConfig[] = "TournamentConfig";
inline constexpr char TournamentPositionChanged[] = "TournamentPositionChanged";
inline constexpr char TournamentUpdate[] = "TournamentUpdate";

// News that the player sees in passing.
inline constexpr char TournamentComplete[] = "TournamentComplete";

}  // namespace ServerCommands

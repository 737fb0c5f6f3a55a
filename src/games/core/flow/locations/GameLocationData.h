#pragma once

#include <string>

namespace Games::Shared {

// Where in the game the player was, is and goes next, by the server's names: "Base", "FreeGames", a bonus.
struct GameLocationData {
  std::string PreviousLocation;
  std::string CurrentLocation;
  std::string NextLocation;

  friend bool operator==(const GameLocationData&, const GameLocationData&) = default;
};

}  // namespace Games::Shared

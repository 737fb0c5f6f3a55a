#pragma once

namespace Integration {

// Where in a game the player is.
enum class GameLocation { Base, FreeGames, HoldAndRespin, PickBonus };

}  // namespace Integration

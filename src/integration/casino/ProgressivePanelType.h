#pragma once

namespace Integration {

// Which jackpots the casino's side panel shows: those that all games share, or those of the loaded game.
enum class ProgressivePanelType { Shared, GameSpecific };

}  // namespace Integration

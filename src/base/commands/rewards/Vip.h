#pragma once

// VIP levels.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char VIPLevelUp[] = "VIPLevelUp";

}  // namespace ServerCommands

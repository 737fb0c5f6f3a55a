#pragma once

// Levels, and what they open.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char GameUnlocked[] = "GameUnlocked";
inline constexpr char RoomUnlocked[] = "RoomUnlocked";
inline constexpr char TriggerOnboardingEconomyUpdatePopup[] = "TriggerOnboardingEconomyUpdatePopup";

// News that the player sees in passing.
inline constexpr char LevelUp[] = "LevelUp";

}  // namespace ServerCommands

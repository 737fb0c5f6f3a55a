#pragma once

// Spins of one day that bring a bonus on the next.
namespace ServerCommands {

// New values.
inline constexpr char MysteryBonusUpdate[] = "MysteryBonusUpdate";

// News that the player sees in passing.
inline constexpr char MysteryBonusAchieved[] = "DailyBonusMysteryHit";

}  // namespace ServerCommands

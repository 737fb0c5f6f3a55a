#pragma once

// The player has run out of coins.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerCrashoutPopup[] = "TriggerCrashoutPopup";

// News that the player sees in passing.
inline constexpr char CrashOut[] = "CrashOut";

}  // namespace ServerCommands

#pragma once

// Great wins and jackpots.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char BigWin[] = "BigWinEvent";
inline constexpr char ProgressiveJackpotHit[] = "ProgressiveJackpotHit";
inline constexpr char TriggerBonusGamePowerUp[] = "TriggerBonusGamePowerUp";
inline constexpr char TriggerProgressiveBetSelectorPopup[] = "TriggerProgressiveBetSelectorPopup";

// New values.
inline constexpr char LinkedProgressiveJackpotUpdate[] = "LinkedProgressiveJackpotUpdate";
inline constexpr char ProgressiveJackpotUpdate[] = "ProgressiveJackpotUpdate";

// News that the player sees in passing.
inline constexpr char ProgressiveJackpotWinner[] = "ProgressiveJackpotWinner";

}  // namespace ServerCommands

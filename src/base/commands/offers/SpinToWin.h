#pragma once

// Spins that lead to a prize.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerPromoSpinToWinProgressPopup[] = "TriggerPromoSpinToWinProgressPopup";
inline constexpr char TriggerPromoSpinToWinRewardPopup[] = "TriggerPromoSpinToWinRewardPopup";

// New values.
inline constexpr char PromoSpinToWinProgressUpdate[] = "PromoSpinToWinProgressUpdate";

}  // namespace ServerCommands

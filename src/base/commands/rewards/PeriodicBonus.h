#pragma once

// Coins every few hours.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char HourlyBonusCollect[] = "minigame/play/HourlyBonusMinigame";

// What is presented to the player, one after the other.
inline constexpr char PurchaseHourlyBonus[] = "PurchaseHourlyBonus";
inline constexpr char TriggerPromoVimbletonInfoPopup[] = "TriggerPromoVimbletonInfoPopup";

// New values.
inline constexpr char HourlyBonusUpdate[] = "HourlyBonusUpdate";

}  // namespace ServerCommands

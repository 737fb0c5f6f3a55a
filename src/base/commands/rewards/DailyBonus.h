#pragma once

// The wheel of the day.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char DailyBonusCollect[] = "minigame/play/DailyBonusMinigame";

// What is presented to the player, one after the other.
inline constexpr char TriggerDailyBonus[] = "TriggerDailyBonus";
inline constexpr char TriggerDailyBonusPurchase[] = "TriggerDailyBonusPurchase";

// What has happened, and is not shown by itself.
inline constexpr char PurchaseDailyBonus[] = "PurchaseDailyBonus";

// New values.
inline constexpr char DailyBonusWheelValuesUpdate[] = "DailyBonusWheelValuesUpdate";

}  // namespace ServerCommands

#pragma once

// Bingo, and the balls for it.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char BingoBallRedeem[] = "minigame/play/TazzleBingoGame";
inline constexpr char BingoBlackoutBallRedeem[] = "minigame/play/TazzleBingoBlackout";

// What is presented to the player, one after the other.
inline constexpr char TriggerTazzleBingoBallsAddedPopup[] = "TriggerTazzleBingoBallsAddedPopup";
inline constexpr char TriggerTazzleBingoExtraChancePopup[] = "TriggerTazzleBingoExtraChancePopup";
inline constexpr char TriggerTazzleBingoUnlocked[] = "TriggerTazzleBingoUnlocked";

// What has happened, and is not shown by itself.
inline constexpr char PurchaseBingo[] = "PurchaseBingo";

// New values.
inline constexpr char BingoBallsAdded[] = "BingoBallsAdded";
inline constexpr char BingoBetStopUpdate[] = "BingoBetStopUpdate";
inline constexpr char BingoCardUpdate[] = "BingoCardUpdate";
inline constexpr char BingoCardBonusUpdate[] = "BingoCardBonus";

}  // namespace ServerCommands

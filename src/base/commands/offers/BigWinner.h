#pragma once

// The largest win of a day is paid a second time.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerPromoBigWinnerBonusActivatedPopup[] = "TriggerBigWinPromoActivate";
inline constexpr char TriggerPromoBigWinnerBonusInfoPopup[] = "TriggerBigWinPromoInfoPopup";
inline constexpr char TriggerPromoBigWinnerBonusRewardPopup[] = "TriggerBigWinPromoReward";

// New values.
inline constexpr char PromoBigWinnerBonusUpdate[] = "BigWinPromoProgressUpdate";

}  // namespace ServerCommands

#pragma once

// Whoever buys today gets something tomorrow.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerPromoBOGOInfoPopup[] = "TriggerPromoBOGOInfoPopup";
inline constexpr char TriggerPromoBOGOPurchasePopup[] = "TriggerPromoBOGOPurchasePopup";
inline constexpr char TriggerPromoBOGORewardPopup[] = "TriggerPromoBOGORewardPopup";

}  // namespace ServerCommands

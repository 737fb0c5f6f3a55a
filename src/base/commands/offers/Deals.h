#pragma once

// One product, cheaper for a short time.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerDealPopup[] = "TriggerDealPopup";

// What has happened, and is not shown by itself.
inline constexpr char FreeCoinsOffer[] = "FreeCoinsOffer";
inline constexpr char PurchaseTimedPromo[] = "PurchaseTimedPromo";

}  // namespace ServerCommands

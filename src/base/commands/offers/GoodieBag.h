#pragma once

// A bag that wins fill after a purchase.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char PromoGoodieBagCollect[] = "account/goodie/reward";

// What is presented to the player, one after the other.
inline constexpr char TriggerPromoGoodieBagActivatePopup[] = "TriggerPromoGoodieBagActivate";
inline constexpr char TriggerPromoGoodieBagInfoPopup[] = "TriggerPromoGoodieBagInfoPopup";
inline constexpr char TriggerPromoGoodieBagRewardPopup[] = "TriggerPromoGoodieBagReward";

// New values.
inline constexpr char PromoGoodieBagProgressUpdate[] = "PromoGoodieBagProgressUpdate";

}  // namespace ServerCommands

#pragma once

// Codes and links that bring new players, and what their friends get for it.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char ReferralCode[] = "account/referral/code";
inline constexpr char ReferralCodeNone[] = "account/referral/none";
inline constexpr char ReferralRedeem[] = "account/referral/redeem";

// What is presented to the player, one after the other.
inline constexpr char PromoLinkClaimed[] = "PromoLinkClaimed";
inline constexpr char PromoLinkError[] = "PromoLinkError";
inline constexpr char ReferralRewardClaimed[] = "ReferralRewardClaimed";
inline constexpr char ReferralRewardPopup[] = "ReferralRewardPopup";
inline constexpr char TriggerReferralCodePopup[] = "TriggerReferralCodePopup";

// News that the player sees in passing.
inline constexpr char ReferralRewardReceived[] = "ReferralRewardReceived";

}  // namespace ServerCommands

#pragma once

// What the casino has to say to its players, and what it asks them.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char CommunityOutreachSubmitPoll[] = "account/generic/response";
inline constexpr char RateApp[] = "account/rate/us";

// What is presented to the player, one after the other.
inline constexpr char TriggerCommunityOutreachPopup[] = "TriggerCommunityOutreachPopup";
inline constexpr char TriggerMarketingPopup[] = "TriggerMarketingPopup";
inline constexpr char TriggerOnboardingPopup[] = "TriggerOnboardingPopup";
inline constexpr char TriggerRateUsPopup[] = "TriggerRateUsPopup";

}  // namespace ServerCommands

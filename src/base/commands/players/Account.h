#pragma once

// Who the player is, and how he can be reached.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char AddEmail[] = "account/add/email";
inline constexpr char AddSms[] = "account/add/sms";
inline constexpr char CheckEmail[] = "account/check/email";
inline constexpr char DeleteAccount[] = "account/delete";
inline constexpr char ForgotPassword[] = "account/reset/password";
inline constexpr char IDFAOptIn[] = "account/marketing/idfaOptIn";
inline constexpr char PrivacyTermsAccepted[] = "account/accept/TosAndPrivacy";
inline constexpr char ResendVerificationEmail[] = "account/verify/email";
inline constexpr char SmsPromotions[] = "account/sms/promotions";
inline constexpr char SelfExclude[] = "account/selfExclusion";
inline constexpr char ValidateSms[] = "account/validate/sms";
inline constexpr char VerifySms[] = "account/verify/sms";
inline constexpr char UpdatePassword[] = "account/change/password";
inline constexpr char UpdateProfile[] = "account/profile/update";

// What is presented to the player, one after the other.
inline constexpr char AccountMergedReward[] = "AccountMergeReward";
inline constexpr char EmailVerified[] = "EmailVerified";
inline constexpr char TriggerAccountManagementScreen[] = "TriggerAccountManagementScreenEvent";
inline constexpr char TriggerIdfaOptInPopup[] = "TriggerIdfaOptInPopup";
inline constexpr char TriggerPrivacyPopup[] = "PrivacyPopupEvent";
inline constexpr char TriggerUserProfilePopup[] = "TriggerUserProfilePopup";

// What has happened, and is not shown by itself.
inline constexpr char PlayerSelfExcluded[] = "PlayerSelfExcluded";
inline constexpr char TriggerSmsPopup[] = "TriggerSmsPopup";

}  // namespace ServerCommands

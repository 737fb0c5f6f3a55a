#pragma once

// What the player has set, on his device as well.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char UpdateSettings[] = "account/settings/update";
inline constexpr char NotificationAccessToken[] = "account/push/token";
inline constexpr char NotificationsEnabled[] = "account/push/enabled";
inline constexpr char AppLinkURL[] = "application/deeplink";

// What is presented to the player, one after the other.
inline constexpr char PushNotificationsEnableInstructions[] = "PushNotificationsEnableInstructions";

}  // namespace ServerCommands

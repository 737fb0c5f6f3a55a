#pragma once

// A reward for coming back every day.
namespace ServerCommands {

// What is presented to the player, one after the other.
inline constexpr char TriggerRetentionIncentivePopup[] = "RetentionIncentivePopup";

// New values.
inline constexpr char RetentionIncentiveUpdate[] = "RetentionIncentiveUpdate";

}  // namespace ServerCommands

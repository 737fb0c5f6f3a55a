#pragma once

// Films that bring the player something.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char GameUnlockRewardCollect[] = "account/collect/reward";

// What is presented to the player, one after the other.
inline constexpr char IntegratedAdReward[] = "IntegratedAdReward";

// New values.
inline constexpr char AdAvailability[] = "IntegratedAdButton";
inline constexpr char ActiveAdRewardsUpdate[] = "IntegratedAdActiveRewards";

}  // namespace ServerCommands

#pragma once

// The challenges of the day.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char DailyChallengeCollect[] = "account/task/collect";
inline constexpr char DailyChallengesCollect[] = "account/taskset/collect";

// What is presented to the player, one after the other.
inline constexpr char DailyChallengesPopup[] = "TaskSetPopup";
inline constexpr char TriggerDailyChallengesPurchaseStreakPopup[] = "TaskSetKeepTheStreak";

// New values.
inline constexpr char DailyChallengesAssets[] = "TaskSetAssets";
inline constexpr char DailyChallengesUpdate[] = "TaskSetUpdate";

}  // namespace ServerCommands

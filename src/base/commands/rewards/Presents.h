#pragma once

// Presents from the casino, and how rewards are presented.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char CollectReward[] = "account/login/collect";
inline constexpr char UpgradeIncentive[] = "/upgradeIncentive/set";  // the path of an HTTP call

// What is presented to the player, one after the other.
inline constexpr char TriggerAwardSequencePresentationEvent[] = "TriggerAwardSequencePresentationEvent";
inline constexpr char TriggerUserMessagePopup[] = "TriggerUserMessagePopup";
inline constexpr char WelcomeBonusPromo[] = "WelcomeBonusPromo";

}  // namespace ServerCommands

#pragma once

// What the server calls its notifications: news that the player sees in passing.
namespace ServerNotifications {

inline constexpr char CrashOut[] = "CrashOut";
inline constexpr char GiftReceived[] = "GiftReceived";
inline constexpr char HelpRequestReceived[] = "HelpRequestReceived";
inline constexpr char InviteRewardReceived[] = "InviteRewardReceived";
inline constexpr char LevelUp[] = "LevelUp";
inline constexpr char MysteryBonusAchieved[] = "DailyBonusMysteryHit";
inline constexpr char PiggyBankCapped[] = "PiggyBankCapped";
inline constexpr char PiggyBankDealUpgrade[] = "PiggyBankDealUpgrade";
inline constexpr char ProgressiveJackpotWinner[] = "ProgressiveJackpotWinner";
inline constexpr char ReferralRewardReceived[] = "ReferralRewardReceived";
inline constexpr char TournamentComplete[] = "TournamentComplete";

}  // namespace ServerNotifications

#pragma once

#include "engine/Engine.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// What a toast tells. The kinds are in ToastKinds.h.
class IToastData {
 public:
  virtual ~IToastData() = default;
  // The balance leaves these out until the toast is shown.
  virtual std::int64_t CoinsToAward() const { return 0; }

  std::string Id;                               // with which the server names it; empty for most
  std::optional<Integration::AssetData> Asset;  // its view, where that is not the usual one of its type
};

// A small notice that slides in over the lobby or a game and goes by itself.
struct ToastData {
  Integration::AssetData AssetData;  // its view
  Counted<IToastData> Data;
  std::string Type;  // one of ToastTypes
};

// As the server names them.
namespace ToastTypes {
inline constexpr char CrashOut[] = "CrashOut";
inline constexpr char DailyBonusMysteryHit[] = "DailyBonusMysteryHit";
inline constexpr char GiftReceived[] = "GiftReceived";
inline constexpr char HelpRequestReceived[] = "HelpRequestReceived";
inline constexpr char InviteRewardReceived[] = "InviteRewardReceived";
inline constexpr char LevelUp[] = "LevelUp";
inline constexpr char PiggyBankCapped[] = "PiggyBankCapped";
inline constexpr char PiggyBankDealUpgrade[] = "PiggyBankDealUpgrade";
inline constexpr char PiggyBankExpiringSoon[] = "PiggyBankExpiringSoon";
inline constexpr char ProgressiveJackpotWinner[] = "ProgressiveJackpotWinner";
inline constexpr char ReferralRewardReceived[] = "ReferralRewardReceived";
inline constexpr char TournamentWin[] = "TournamentComplete";
}  // namespace ToastTypes

}  // namespace Vorq::Casino

#pragma once

#include "IToastData.h"
#include "base/INetworkData.h"
#include "casino/model/features/ICrashOutModel.h"

// What the server's notices say, kind by kind. A notice that lacks what its kind needs is refused with an exception.
namespace Vorq::Casino {

using Integration::INetworkData;

class LevelUpToastData : public virtual IToastData {
 public:
  explicit LevelUpToastData(const INetworkData& data);
  std::int64_t CoinsToAward() const override { return CoinAmount; }

  std::optional<std::int64_t> BetIncrease;  // the wager that is open now
  bool IsHighLimit = false;                 // which is one for high rollers
  std::int64_t CoinAmount = 0, VipXP = 0;
  int Level = 0;
};

// An offer to a player who has run out of coins.
class CrashOutToastData : public virtual IToastData {
 public:
  explicit CrashOutToastData(const INetworkData& data);

  Casino::CrashOutType CrashOutType = CrashOutType::Default;
  Casino::ProductData ProductData;
};

class ProductToastData : public virtual IToastData {
 public:
  explicit ProductToastData(const Casino::ProductData& product) : ProductData(product) {}

  Casino::ProductData ProductData;
};

struct PlayerData {
  std::string AvatarUrl, Name, VipLevel;
  int Level = 0;
};

// Somebody has won a jackpot.
class ProgressiveJackpotWinnerToastData : public virtual IToastData {
 public:
  explicit ProgressiveJackpotWinnerToastData(const INetworkData& data);

  Integration::AssetData GameAsset, JackpotAsset;  // two pictures; either may be missing
  PlayerData Winner;
  std::optional<std::int64_t> WonAmount;
};

// A friend has come by the player's invitation.
class ShareWinToastData : public virtual IToastData {
 public:
  explicit ShareWinToastData(const INetworkData& data);

  std::int64_t CoinAmount = 0;
};

// Says only that something has happened.
class GenericToastData : public virtual IToastData {
 public:
  explicit GenericToastData(std::int64_t coins = 0) : coins(coins) {}
  std::int64_t CoinsToAward() const override { return coins; }

 private:
  std::int64_t coins;
};

// From a friend: a gift, a request for help, the reward for an invitation.
class ReceivedToastData : public virtual IToastData {
 public:
  explicit ReceivedToastData(const INetworkData& data);

  bool CanGift = false;  // something can be given back
  std::string FromAvatarUrl, FromFbId, FromName, Type, VipLevel;
  int Level = 0;
};

class TournamentWinToastData : public virtual IToastData {
 public:
  explicit TournamentWinToastData(const INetworkData& data);
  std::int64_t CoinsToAward() const override { return WonAmount; }

  int Rank = 0;
  std::int64_t Score = 0, WonAmount = 0;
  std::string ShareUrl;
};

}  // namespace Vorq::Casino

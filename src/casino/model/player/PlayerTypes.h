#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// The texts with which the server names these are their names.
enum class VipLevel { Bronze, Silver, Gold, Platinum, Sapphire, Diamond, BlackDiamond };
enum class LoginType { None, Apple, Email, Facebook, Guest, SMS };

// What the text names; another value where it names nothing.
template <Enumeration T>
T FromServerText(std::string_view text, T otherwise) {
  FromName(text, otherwise);
  return otherwise;
}

struct Address {
  std::string AddressLine1, AddressLine2, Country, State, ZipCode;
  friend bool operator==(const Address&, const Address&) = default;
};

struct Birthday {
  std::string Day, Month, Year;
  friend bool operator==(const Birthday&, const Birthday&) = default;
};

// What the player has told about himself.
struct Profile {
  Casino::Address Address;
  Casino::Birthday Birthday;
  std::string FirstName, LastName;
  friend bool operator==(const Profile&, const Profile&) = default;
};

// Hints that the player has seen already. The server keeps them, for good and for the day.
struct AccountFlags {
  bool CoinStoreLevelTooltipShown = false;
};
struct PlayerDailySessionFlags {
  bool StickerCardTooltipShown = false;
};

struct SlotUnlockReward {
  Integration::AssetData AssetData;
  std::string MachineId;
};

// What the next level brings.
struct LevelUpRewards {
  std::int64_t CoinsAwarded = 0;
  std::optional<std::int64_t> NewBetStopUnlocked;  // the wager
  bool NewBetStopUnlockedIsHighLimit = false;
  std::vector<SlotUnlockReward> SlotUnlocks;
  int VipExperienceAwarded = 0;
};

}  // namespace Vorq::Casino

#pragma once

#include "base/ServerTexts.h"
#include "engine/Engine.h"
#include "integration/AssetData.h"
#include "integration/casino/PlayerFlags.h"
#include "integration/casino/Profile.h"

namespace Vorq::Casino {

// The texts with which the server names these are their names.
enum class VipLevel { Bronze, Silver, Gold, Platinum, Sapphire, Diamond, BlackDiamond };
enum class LoginType { None, Apple, Email, Facebook, Guest, SMS };

using Integration::FromServerText;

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

#pragma once

#include <string>
#include <string_view>

namespace Vorq::Casino {

// What a reward is given for.
enum class RewardedActionType {
  Generic,
  CardCollectAlbumComplete,
  CardCollectSetComplete,
  CustomerSupport,
  ForcedUpgrade,
  Promotion,
  Retention,
  StickerCardComplete,
  SuggestedUpgrade
};

struct RewardedActionTypes {
  static RewardedActionType ConvertStringToRewardedActionType(std::string_view type);
  static std::string ConvertRewardedActionTypeToString(RewardedActionType type);
};

// How a player who has run out of coins may go on for free.
enum class FreeSpinType { None, FreeMinimumBet, SwitchGame };

struct FreeSpinTypes {
  static FreeSpinType ConvertStringToEnum(std::string_view type);
  static std::string ConvertEnumToString(FreeSpinType type);
};

}  // namespace Vorq::Casino

#include "RewardTypes.h"

#include "base/ServerTexts.h"

namespace Vorq::Casino {

using namespace Integration;

// The server does not tell rewards for albums and sets from others.
static constexpr std::string_view actions[] = {"Generic", "Generic",   "Generic",     "Support", "ForcedUpgrade",
                                               "Promo",   "Retention", "StickerCard", "Upgrade"};
static constexpr std::string_view freeSpins[] = {"None", "MinBet", "GameSwitch"};

RewardedActionType RewardedActionTypes::ConvertStringToRewardedActionType(std::string_view type) {
  return FromServerText(actions, type, RewardedActionType::Generic);
}
std::string RewardedActionTypes::ConvertRewardedActionTypeToString(RewardedActionType type) {
  return ToServerText(actions, type, "Generic");
}

FreeSpinType FreeSpinTypes::ConvertStringToEnum(std::string_view type) {
  return FromServerText(freeSpins, type, FreeSpinType::None);
}
std::string FreeSpinTypes::ConvertEnumToString(FreeSpinType type) { return ToServerText(freeSpins, type, "None"); }

}  // namespace Vorq::Casino

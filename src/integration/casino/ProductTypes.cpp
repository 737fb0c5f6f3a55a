#include "ProductTypes.h"

#include "base/ServerTexts.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using namespace Integration;

static constexpr std::string_view currencies[] = {"Diamonds", "USD"};

ProductCurrencyType ProductCurrencyTypes::ConvertTypeStringToEnum(std::string_view productCurrencyType) {
  return FromServerText(currencies, productCurrencyType, ProductCurrencyType::USD);
}
std::string ProductCurrencyTypes::ConvertTypeEnumToString(ProductCurrencyType productCurrencyType) {
  return ToServerText(currencies, productCurrencyType, "USD");
}

static constexpr std::string_view deliverables[] = {"Unknown",
                                                    "BingoBalls",
                                                    "BingoPowerUpBalls",
                                                    "BingoTime",
                                                    "CardCollectBoosterPackSmall",
                                                    "CardCollectBoosterPackMedium",
                                                    "CardCollectBoosterPackLarge",
                                                    "ChallengesSkip",
                                                    "ChallengesStreak",
                                                    "Coins",
                                                    "DailyCountdown",
                                                    "DailyBonus",
                                                    "Diamonds",
                                                    "DoubleXpZandorTime",
                                                    "GameUnlock",
                                                    "GoodieBagBonusPercent",
                                                    "HourlyBonusFastForward",
                                                    "PetCosmetic",
                                                    "PetXP",
                                                    "PetFood",
                                                    "PetPerk",
                                                    "PetPoints",
                                                    "PetPowerUp",
                                                    "PetSuperWhistle",
                                                    "PetToy",
                                                    "PetTrick",
                                                    "PetWhistle",
                                                    "PiggyBank",
                                                    "PlayerLevel",
                                                    "BigWinnerBonusUnlocked",
                                                    "CardCollectBonusPrizeUnlock",
                                                    "CardCollectFrenzyUnlock",
                                                    "CardCollectMissingCard",
                                                    "CardCollectWildCard",
                                                    "StickerCardBlackout",
                                                    "StickerCardMultiple",
                                                    "VIPXP",
                                                    "VIPLevel"};

ProductDeliverableType ProductDeliverableTypes::ConvertTypeStringToEnum(std::string_view productDeliverableType) {
  using enum ProductDeliverableType;
  static constexpr std::pair<std::string_view, ProductDeliverableType> olderTexts[] = {
      {"bingoBalls", BingoBalls},   {"coins", Coins},       {"gameUnlock", GameUnlock},
      {"playerLevel", PlayerLevel}, {"vipLevel", VipLevel}, {"vipXp", VipExperience}};
  for (const auto& [text, type] : olderTexts) {
    if (text == productDeliverableType) return type;
  }
  const auto type = FromServerText(deliverables, productDeliverableType, Unknown);
  if (type == Unknown) {
    Platform::Log::Error("Attempting to parse unknown product deliverable type string: " +
                         std::string(productDeliverableType));
  }
  return type;
}

std::string ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(
    ProductDeliverableType productDeliverableType) {
  const std::string text = ToServerText(deliverables, productDeliverableType, "Unknown");
  if (text == "Unknown") {
    const int value = static_cast<int>(productDeliverableType);
    Platform::Log::Error("Attempting to parse unknown product type deliverable enum: " +
                         (value == 0 ? text : std::to_string(value)));
  }
  return text;
}

}  // namespace Vorq::Casino

#pragma once

#include <string>
#include <string_view>

namespace Vorq::Casino {

// What a product is paid in.
enum class ProductCurrencyType { Diamonds, USD };

struct ProductCurrencyTypes {
  static ProductCurrencyType ConvertTypeStringToEnum(std::string_view productCurrencyType);
  static std::string ConvertTypeEnumToString(ProductCurrencyType productCurrencyType);
};

// What a product or reward brings the player.
enum class ProductDeliverableType {
  Unknown,
  BingoBalls,
  BingoPowerUpBalls,
  BingoTime,
  CardCollectBoosterPackSmall,
  CardCollectBoosterPackMedium,
  CardCollectBoosterPackLarge,
  ChallengesSkip,
  ChallengesStreak,
  Coins,
  DailyBonusSpin,
  DailyBonusPowerUpSpin,
  Diamonds,
  DoubleXpZandorTime,
  GameUnlock,
  GoodieBagBonusPercent,
  PeriodicBonusCollect,
  PetCosmetic,
  PetExperience,
  PetFood,
  PetPerk,
  PetPoints,
  PetPowerUp,
  PetSuperWhistle,
  PetToy,
  PetTrick,
  PetWhistle,
  PiggyBank,
  PlayerLevel,
  PromoBigWinnerBonusUnlock,
  PromoCardCollectBonusPrizeUnlock,
  PromoCardCollectFrenzyUnlock,
  PromoCardCollectMissingCard,
  PromoCardCollectWildCard,
  StickerCardBlackout,
  StickerCardMultiple,
  VipExperience,
  VipLevel
};

struct ProductDeliverableTypes {
  // What the client does not know is reported, and taken as Unknown.
  static ProductDeliverableType ConvertTypeStringToEnum(std::string_view productDeliverableType);
  static std::string ConvertProductDeliverableTypeEnumToString(ProductDeliverableType productDeliverableType);
};

}  // namespace Vorq::Casino

#include "WorldTest.h"
#include "integration/casino/CasinoStorePages.h"
#include "integration/casino/PetPowerUpType.h"
#include "integration/casino/ProductTypes.h"
#include "integration/casino/RewardTypes.h"

using namespace Vorq::Casino;

namespace {

class ServerTextsTest : public WorldTest {};

// Every value comes back from its text.
template <class T, class ToText, class FromText>
void ExpectThereAndBack(T last, ToText toText, FromText fromText) {
  for (int value = 0; value <= static_cast<int>(last); ++value) {
    const std::string text = toText(static_cast<T>(value));
    EXPECT_EQ(static_cast<int>(fromText(text)), value) << text;
  }
}

}  // namespace

TEST_F(ServerTextsTest, NameEveryValue) {
  ExpectThereAndBack(CasinoStoreSection::PetStore, &CasinoStoreSections::ConvertCasinoStoreSectionEnumToString,
                     &CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum);
  ExpectThereAndBack(CasinoStorePage::PetTricks, &CasinoStorePages::ConvertCasinoStoreSectionEnumToString,
                     &CasinoStorePages::ConvertCasinoStoreSectionStringToEnum);
  ExpectThereAndBack(ProductCurrencyType::USD, &ProductCurrencyTypes::ConvertTypeEnumToString,
                     &ProductCurrencyTypes::ConvertTypeStringToEnum);
  ExpectThereAndBack(FreeSpinType::SwitchGame, &FreeSpinTypes::ConvertEnumToString,
                     &FreeSpinTypes::ConvertStringToEnum);
  ExpectThereAndBack(PetPowerUpType::Unassigned, &PetPowerUpTypes::ConvertPetPowerUpEnumToString,
                     &PetPowerUpTypes::ConvertTypeStringToEnum);
  EXPECT_EQ(TakeLog(), "");
  ExpectThereAndBack(ProductDeliverableType::VipLevel,
                     &ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString,
                     &ProductDeliverableTypes::ConvertTypeStringToEnum);
  EXPECT_EQ(TakeLog(),
            "Attempting to parse unknown product type deliverable enum: Unknown\n"
            "Attempting to parse unknown product deliverable type string: Unknown\n");
}

TEST_F(ServerTextsTest, DifferFromTheNamesInTheCode) {
  const auto page = &CasinoStorePages::ConvertCasinoStoreSectionEnumToString;
  EXPECT_EQ(page(CasinoStorePage::CoinHighRoller), "Tab2");
  EXPECT_EQ(page(CasinoStorePage::PetPowerUps), "PetPowerUp");
  const auto deliverable = &ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString;
  EXPECT_EQ(deliverable(ProductDeliverableType::DailyBonusSpin), "DailyCountdown");
  EXPECT_EQ(deliverable(ProductDeliverableType::PeriodicBonusCollect), "HourlyBonusFastForward");
  EXPECT_EQ(deliverable(ProductDeliverableType::PromoCardCollectWildCard), "CardCollectWildCard");
  EXPECT_EQ(ProductDeliverableTypes::ConvertTypeStringToEnum("vipXp"), ProductDeliverableType::VipExperience);
  const auto action = &RewardedActionTypes::ConvertRewardedActionTypeToString;
  EXPECT_EQ(action(RewardedActionType::CardCollectSetComplete), "Generic");
  EXPECT_EQ(action(RewardedActionType::SuggestedUpgrade), "Upgrade");
  EXPECT_EQ(PetPowerUpTypes::ConvertPetPowerUpEnumToNamedString(PetPowerUpType::ExtraVIPExperience), "Extra VIP XP");
}

TEST_F(ServerTextsTest, UnknownOnesGiveAValueThatFits) {
  EXPECT_EQ(CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum("coinstore"), CasinoStoreSection::CoinStore);
  EXPECT_EQ(CasinoStoreSections::ConvertCasinoStoreSectionEnumToString(CasinoStoreSection(9)), "");
  EXPECT_EQ(CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(""), CasinoStorePage::CoinDefault);
  EXPECT_EQ(RewardedActionTypes::ConvertStringToRewardedActionType("?"), RewardedActionType::Generic);
  EXPECT_EQ(PetPowerUpTypes::ConvertTypeStringToEnum("extravipxp"), PetPowerUpType::Unassigned);
  EXPECT_EQ(PetPowerUpTypes::ConvertPetPowerUpEnumToString(PetPowerUpType(7)), "Unassigned");
  EXPECT_EQ(PetPowerUpTypes::ConvertPetPowerUpEnumToNamedString(PetPowerUpType(7)), "");
}

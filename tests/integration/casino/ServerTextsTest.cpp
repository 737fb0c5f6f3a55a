#include "WorldTest.h"
#include "integration/casino/CasinoStorePages.h"
#include "integration/casino/PetPowerUpType.h"
#include "integration/casino/ProductTypes.h"
#include "integration/casino/RewardTypes.h"

using namespace Vorq::Casino;

namespace {

class ServerTextsTest : public WorldTest {};

// Every value comes back from its text, also one that is new.
template <class T>
void ExpectThereAndBack(std::string (*toText)(T), T (*fromText)(std::string_view)) {
  for (size_t i = 0; i < EnumNames<T>().size(); ++i) {
    const auto value = static_cast<T>(i);
    if (NameOf(value).empty()) continue;
    EXPECT_EQ(fromText(toText(value)), value) << NameOf(value);
  }
}

}  // namespace

TEST_F(ServerTextsTest, NameEveryValue) {
  ExpectThereAndBack(&CasinoStoreSections::ConvertCasinoStoreSectionEnumToString,
                     &CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum);
  ExpectThereAndBack(&CasinoStorePages::ConvertCasinoStoreSectionEnumToString,
                     &CasinoStorePages::ConvertCasinoStoreSectionStringToEnum);
  ExpectThereAndBack(&ProductCurrencyTypes::ConvertTypeEnumToString, &ProductCurrencyTypes::ConvertTypeStringToEnum);
  ExpectThereAndBack(&FreeSpinTypes::ConvertEnumToString, &FreeSpinTypes::ConvertStringToEnum);
  ExpectThereAndBack(&PetPowerUpTypes::ConvertPetPowerUpEnumToString, &PetPowerUpTypes::ConvertTypeStringToEnum);
  EXPECT_EQ(TakeLog(), "");
  ExpectThereAndBack(&ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString,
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

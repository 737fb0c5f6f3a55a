#include "RetentionIncentivePrize.h"

#include "casino/model/features/IRetentionIncentiveModel.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<RetentionIncentivePrize> registeredRetentionIncentivePrize;

void RetentionIncentivePrize::Describe(Fields& fields) {
  fields("BingoBallAmountText, CardCollectBoosterPack, CoinAmountText, DiamondAmountText", bingoBallAmountText,
         cardCollectBoosterPack, coinAmountText, diamondAmountText);
  fields("PetFoodText, PetPowerUpText, PetXpText, VipXpText", petFoodText, petPowerUpText, petXpText, vipXpText);
}

void RetentionIncentivePrize::SetRewards(const PlayerReward& day) {
  if (day.RewardDeliverables.empty()) return;
  for (const auto& text : {bingoBallAmountText, cardCollectBoosterPack, coinAmountText, diamondAmountText, petFoodText,
                           petPowerUpText, petXpText, vipXpText}) {
    if (text) text->Owner().SetActive(false);  // another day may have brought it
  }
  for (const ProductDeliverableData& reward : day.RewardDeliverables) SetReward(reward);
}

void RetentionIncentivePrize::Show(const Ref<PlaceholderText>& text, const std::string& value) {
  if (!text) return;
  text->SetText(value);
  text->Owner().SetActive(true);
}

static std::string LetterFor(const std::string& id) {
  static const std::map<std::string, const char*, std::less<>> letters = {{"Cleo", "C"},
                                                                          {"Lucky", "L"},
                                                                          {"ExtraBingoBalls", "I"},
                                                                          {"ExtraVIPXP", "V"},
                                                                          {"IncreasedPlayerXP", "X"},
                                                                          {"IncreasedTournamentPoints", "T"},
                                                                          {"IncreasedWins", "W"}};
  const auto letter = letters.find(id);
  return letter == letters.end() ? "" : letter->second;
}

void RetentionIncentivePrize::SetReward(const ProductDeliverableData& reward) {
  using enum ProductDeliverableType;
  const std::string number = std::to_string(reward.Value);
  const std::string coins = Integration::CoinUtils::ConvertNumberToCoinString(reward.Value);
  switch (reward.Type) {
    case BingoBalls:
      return Show(bingoBallAmountText, "I" + number);
    case BingoPowerUpBalls:
      return Show(bingoBallAmountText, "P" + number);
    case CardCollectBoosterPackSmall:
      return Show(cardCollectBoosterPack, "G" + number);
    case CardCollectBoosterPackMedium:
      return Show(cardCollectBoosterPack, "F" + number);
    case CardCollectBoosterPackLarge:
      return Show(cardCollectBoosterPack, "E" + number);
    case Coins:
      return Show(coinAmountText, coins);
    case Diamonds:
      return Show(diamondAmountText, coins);
    case PetExperience:
      return Show(petXpText, LetterFor(reward.Id) + coins);
    case PetFood:
      return Show(petFoodText, number);
    case PetPowerUp:
      return Show(petPowerUpText, LetterFor(reward.Id) + number);
    case VipExperience:
      return Show(vipXpText, coins);
    default:
      return;
  }
}

}  // namespace Vorq::Casino

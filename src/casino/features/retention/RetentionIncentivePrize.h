#pragma once

#include "casino/store/ProductData.h"
#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino {

struct PlayerReward;

// What one day of the calendar brings. There is a text for each kind of present; those that are needed are shown.
class RetentionIncentivePrize final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetRewards(const PlayerReward& day);
  // Letters before a number are pictures in the font.
  void SetReward(const ProductDeliverableData& reward);

 private:
  static void Show(const Ref<PlaceholderText>& text, const std::string& value);

  Ref<PlaceholderText> bingoBallAmountText, cardCollectBoosterPack, coinAmountText, diamondAmountText;
  Ref<PlaceholderText> petFoodText, petPowerUpText, petXpText, vipXpText;
};

}  // namespace Vorq::Casino

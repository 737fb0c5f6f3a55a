#include "LevelUpToast.h"

#include "ToastKinds.h"
#include "casino/texts/FilledText.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<LevelUpToast> registeredLevelUpToast;

void LevelUpToast::Describe(Fields& fields) {
  ToastBase::Describe(fields);
  fields("BetIncreaseText, CoinAmountText, LevelText, VipXPText", betIncreaseText, coinAmountText, levelText,
         vipXPText);
  fields("InitialBetIncreaseString, InitialCoinAmountString, InitialLevelString, InitialVipXPString",
         initialBetIncreaseString, initialCoinAmountString, initialLevelString, initialVipXPString);
  fields("BetIncreaseContainer, HighLimitContainer, CoinContainer", betIncreaseContainer, highLimitContainer,
         coinContainer);
}

void LevelUpToast::SetDataModel(const ToastData& toastData) {
  ToastBase::SetDataModel(toastData);
  const auto level = toastData.Data.As<LevelUpToastData>();
  if (!level) return;
  Write(levelText, initialLevelString, std::to_string(level->Level));
  Write(coinAmountText, initialCoinAmountString, CoinUtils::ConvertNumberToCoinString(level->CoinAmount));
  Write(vipXPText, initialVipXPString, CoinUtils::ConvertNumberToCoinString(level->VipXP));
  Write(betIncreaseText, initialBetIncreaseString,
        CoinUtils::ConvertNumberToCoinString(level->BetIncrease.value_or(0)));
  if (betIncreaseContainer) betIncreaseContainer->SetActive(level->BetIncrease.has_value());
  if (coinContainer) coinContainer->SetActive(level->CoinAmount > 0);
  if (highLimitContainer) highLimitContainer->SetActive(level->IsHighLimit);
}

// The moment belongs to the player: popups wait.
void LevelUpToast::ComponentShowing() {
  ToastBase::ComponentShowing();
  StartBlockingAnimation(1.5f);
}

}  // namespace Vorq::Casino

#include "DailyBonusEvents.h"

namespace Vorq::Casino {

static const ServerEvent<TriggerDailyBonusEvent> dailyBonus(ServerCommands::TriggerDailyBonus);
static const ServerEvent<TriggerDailyBonusPowerUpEvent> dailyBonusOffer(ServerCommands::TriggerDailyBonusPurchase);

void TriggerDailyBonusPowerUpEvent::ParseData(const INetworkData& data) {
  if (TextOf(data["productType"]) == "DailyCountdown") {
    IsForCountdown = true;
    SetView("casino_dailybonus/DailyBonus_Offer");
  }
  TriggerDailyBonusEvent::ParseData(data);
  TakeValue(data["duration"], Duration);
  TakeValue(data["multiplier"], Multiplier);
  TakeValue(data["promoText"], PromoText);
  if (data["product"]) ProductData = Casino::ProductData::FromServer(data["product"]);
  if (data["wheelAmounts"]) WheelValues = data["wheelAmounts"].GetLongArrayData();
}

}  // namespace Vorq::Casino

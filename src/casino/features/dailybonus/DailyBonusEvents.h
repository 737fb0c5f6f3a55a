#pragma once

#include "base/commands/rewards/DailyBonus.h"
#include "casino/events/server/ServerEventData.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// The wheel of the day.
class TriggerDailyBonusEvent : public LobbyEventData {
 public:
  TriggerDailyBonusEvent()
      : TriggerDailyBonusEvent(ServerCommands::TriggerDailyBonus, EventPriority::TriggerDailyBonus) {
    SetView("casino_dailybonus/DailyBonus");
  }

 protected:
  using LobbyEventData::LobbyEventData;
};

// It may be turned once more, for money and with greater prizes.
class TriggerDailyBonusPowerUpEvent : public TriggerDailyBonusEvent {
 public:
  TriggerDailyBonusPowerUpEvent() : TriggerDailyBonusPowerUpEvent(ServerCommands::TriggerDailyBonusPurchase) {
    SetView("casino_dailybonus/DailyBonus_PowerUp");
  }
  void ParseData(const INetworkData& data) override;

  bool IsForCountdown = false;  // one more turn of the same wheel, while the player waits for the next day
  std::int64_t Duration = 0;    // of the offer, in milliseconds, until it counts down
  int Multiplier = 0;
  Casino::ProductData ProductData;
  std::string PromoText;
  std::vector<std::int64_t> WheelValues;

 protected:
  explicit TriggerDailyBonusPowerUpEvent(const char* type)
      : TriggerDailyBonusEvent(type, EventPriority::TriggerDailyBonusPowerUp) {}
};

// While the player waits for the next day. The model of the bonus makes it.
class TriggerDailyBonusCountdownOfferEvent final : public TriggerDailyBonusPowerUpEvent {
 public:
  TriggerDailyBonusCountdownOfferEvent() : TriggerDailyBonusPowerUpEvent("TriggerDailyBonusCountdownOfferPopup") {
    SetView("casino_dailybonus/DailyBonus_Offer");
    IsForCountdown = true;
  }
};

}  // namespace Vorq::Casino

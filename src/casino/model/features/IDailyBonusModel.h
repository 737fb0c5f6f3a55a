#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

enum class DailyBonusState { Collect, Countdown, PowerUp };

class IDailyBonusModel : public virtual IDataUpdateModel {
 public:
  virtual DailyBonusState CurrentState() const { return DailyBonusState::Countdown; }
  // By the server's clock, in milliseconds.
  virtual std::optional<std::int64_t> NextDailyBonusCollectTime() const { return {}; }
  virtual std::optional<std::int64_t> PowerUpExpiryTime() const { return {}; }

  Event<std::int64_t /*expiration time*/> StartDailyBonusPowerUpCountdownEvent;
};

}  // namespace Vorq::Casino

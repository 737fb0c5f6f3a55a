#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// Coins that the player collects every few hours. Who does not want to wait may buy them.
enum class PeriodicBonusState { Countdown, Collect };
class IPeriodicBonusModel : public virtual IDataUpdateModel {
 public:
  virtual PeriodicBonusState CurrentState() const { return PeriodicBonusState::Countdown; }
  virtual std::optional<Casino::ProductData> ProductData() const { return {}; }
  Event<> PeriodicBonusCollectedEvent;
};

}  // namespace Vorq::Casino

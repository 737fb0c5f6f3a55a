#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// Adverts that the player may watch for a reward.
class IIntegratedAdsModel : public virtual IDataUpdateModel {
 public:
  // Those who cannot pay for a bet are offered one only when the bet is lower than this.
  virtual std::int64_t CrashoutBetCap() const { return 0; }
};

}  // namespace Vorq::Casino

#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// What adverts have brought that the player has watched.
class IIntegratedAdsModel : public virtual IDataUpdateModel {
 public:
  // A game that is open for a while, and the one before it; empty when there is none.
  virtual std::string ActiveGameUnlockId() const { return {}; }
  virtual std::string PreviousGameUnlockId() const { return {}; }
  virtual std::optional<std::int64_t> GameUnlockExpirationTime() const { return {}; }  // by the server's clock
  // Those who cannot pay for a bet are offered one only when the bet is lower than this.
  virtual std::int64_t CrashoutBetCap() const { return 0; }
};

}  // namespace Vorq::Casino

#pragma once

#include "IPromotionModel.h"

namespace Vorq::Casino {

// Games that are open for everybody, whatever their level.
class IPromoGameUnlockModel : public virtual IPromotionModel {
 public:
  virtual std::vector<std::string> UnlockedGameIds() const { return {}; }
  virtual bool CheckUnlockListForGameId(const std::string& gameId) const { return false; }
};

}  // namespace Vorq::Casino

#pragma once

#include "IPromotionModel.h"
#include "casino/model/IEventData.h"

namespace Vorq::Casino {

class IPromoBigWinnerBonusModel : public virtual IPromotionModel {
 public:
  virtual bool PromotionActive() const { return false; }
  virtual Counted<IEventData> InfoPopupData() const { return {}; }
};

}  // namespace Vorq::Casino

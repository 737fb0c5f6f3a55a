#pragma once

#include "IPromotionModel.h"
#include "casino/model/IEventData.h"

namespace Vorq::Casino {

class IPromoSpinAndWinModel : public virtual IPromotionModel {
 public:
  virtual Counted<IEventData> ProgressPopupData() const { return {}; }
};

}  // namespace Vorq::Casino

#pragma once

#include "IPromotionModel.h"
#include "casino/model/IEventData.h"

namespace Vorq::Casino {

// So many spins bring a prize, again and again until the promotion ends.
class IPromoSpinAndWinModel : public virtual IPromotionModel {
 public:
  virtual float CurrentProgress() const { return 0; }  // from 0 to 1
  virtual int SpinCount() const { return 0; }
  virtual int SpinTarget() const { return 0; }
  virtual int WinCount() const { return 0; }
  virtual Counted<IEventData> ProgressPopupData() const { return {}; }
  virtual std::optional<std::int64_t> PromotionExpiryTime() const { return {}; }  // by the server's clock
};

}  // namespace Vorq::Casino

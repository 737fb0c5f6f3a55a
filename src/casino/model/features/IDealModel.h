#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/model/IEventData.h"
#include "casino/store/ProductData.h"

namespace Vorq::Casino {

// An offer for a short time.
class IDealModel : public virtual IDataUpdateModel {
 public:
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }  // empty while there is none
  virtual std::optional<Casino::ProductData> ProductData() const { return {}; }
  virtual Counted<IEventData> DealPopupData() const { return {}; }  // what presents it
};

}  // namespace Vorq::Casino

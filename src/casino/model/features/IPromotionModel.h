#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// Promotions come with their first message and go when they end.
class IPromotionModel : public virtual IDataUpdateModel {
 public:
  Event<> PromotionEndedEvent;
};

}  // namespace Vorq::Casino

#pragma once

#include "IPromotionModel.h"

namespace Vorq::Casino {

enum class GoodieBagState { Inactive, Active, Enabled, Expired };
class IPromoGoodieBagModel : public virtual IPromotionModel {
 public:
  virtual GoodieBagState CurrentState() const { return GoodieBagState::Inactive; }
};

}  // namespace Vorq::Casino

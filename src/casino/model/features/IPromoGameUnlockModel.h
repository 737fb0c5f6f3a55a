#pragma once

#include "IPromotionModel.h"

namespace Vorq::Casino {

class IPromoGameUnlockModel : public virtual IPromotionModel {};

}  // namespace Vorq::Casino

#pragma once

#include "IPromotionModel.h"

namespace Vorq::Casino {

class IRetentionIncentiveModel : public virtual IPromotionModel {};

}  // namespace Vorq::Casino

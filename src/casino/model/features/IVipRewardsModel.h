#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IVipRewardsModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

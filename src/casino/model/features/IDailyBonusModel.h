#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IDailyBonusModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

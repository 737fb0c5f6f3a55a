#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IDebugInfoModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The commands and figures of the debug menu.
class IDebugInfoModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

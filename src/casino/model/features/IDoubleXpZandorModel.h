#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IDoubleXpZandorModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

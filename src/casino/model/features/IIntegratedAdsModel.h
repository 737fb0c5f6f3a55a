#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IIntegratedAdsModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

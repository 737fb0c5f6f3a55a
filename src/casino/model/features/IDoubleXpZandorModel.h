#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The hours in which spins count twice for the next level.
class IDoubleXpZandorModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class ITournamentModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino

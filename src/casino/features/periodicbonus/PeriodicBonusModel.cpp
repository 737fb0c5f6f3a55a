#include "PeriodicBonusModel.h"

namespace Vorq::Casino {

static const ModelFor<IPeriodicBonusModel, PeriodicBonusModel> model;

}  // namespace Vorq::Casino

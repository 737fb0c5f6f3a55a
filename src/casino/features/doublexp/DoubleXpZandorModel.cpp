#include "DoubleXpZandorModel.h"

namespace Vorq::Casino {

static const ModelFor<IDoubleXpZandorModel, DoubleXpZandorModel> model;

}  // namespace Vorq::Casino

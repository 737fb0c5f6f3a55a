#include "CloseAnalytic.h"

namespace Integration {

static const Registered<CloseAnalytic> registeredCloseAnalytic;

}  // namespace Integration

#include "ClickAnalytic.h"

namespace Integration {

static const Registered<ClickAnalytic> registeredClickAnalytic;

}  // namespace Integration

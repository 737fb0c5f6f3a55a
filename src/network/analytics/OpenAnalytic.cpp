#include "OpenAnalytic.h"

namespace Integration {

static const Registered<OpenAnalytic> registeredOpenAnalytic;

}  // namespace Integration

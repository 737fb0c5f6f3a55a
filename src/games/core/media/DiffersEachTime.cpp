#include "DiffersEachTime.h"

namespace Games::Shared {

static const Registered<DiffersEachTime> registeredDiffersEachTime;

}  // namespace Games::Shared

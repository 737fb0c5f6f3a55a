#include "ReelDimSettings.h"

namespace Games::Shared {

static const Registered<ReelDimSettings> registeredReelDimSettings;

}  // namespace Games::Shared

#include "ObjectEnabledChanged.h"

namespace Games::Shared {

static const Registered<ObjectEnabledChanged> registeredObjectEnabledChanged;

}  // namespace Games::Shared

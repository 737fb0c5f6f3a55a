#pragma once

#include "engine/Engine.h"
#include "integration/cabinet/DashButtonType.h"

namespace Games::Shared {

// What the player touches on the dash; nullptr when there is no such button. For offers that he answers there.
SceneObject* ButtonOnDash(Integration::CabinetInterface::DashButtonType type);

}  // namespace Games::Shared

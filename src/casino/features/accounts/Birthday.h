#pragma once

#include "integration/casino/Profile.h"

namespace Vorq::Casino {

// Whether that is a day, and so long ago that the player may play here.
bool IsOfAge(const Birthday& birthday);

}  // namespace Vorq::Casino

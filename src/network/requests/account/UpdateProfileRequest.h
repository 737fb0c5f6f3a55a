#pragma once

#include "base/ServerRequest.h"
#include "integration/casino/Profile.h"

namespace Integration {

// What the player tells about himself.
struct UpdateProfileRequest : ServerRequest {
  explicit UpdateProfileRequest(const Vorq::Casino::Profile& profile);
};

}  // namespace Integration

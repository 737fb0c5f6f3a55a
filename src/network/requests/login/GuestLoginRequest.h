#pragma once

#include "LoginParameters.h"

namespace Integration {

// Logs in without an account. The server knows the player by his device.
struct GuestLoginRequest : ServerRequest {
  explicit GuestLoginRequest(const InstallDetails& install);
};

}  // namespace Integration

#pragma once

#include "LoginParameters.h"

namespace Integration {

// Logs the player in again who was there last time.
struct AutoLoginRequest : ServerRequest {
  AutoLoginRequest(std::string sessionToken, const InstallDetails& install);
};

}  // namespace Integration

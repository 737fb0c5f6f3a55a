#pragma once

#include "LoginParameters.h"

namespace Integration {

// Logs in with address and password.
struct EmailLoginRequest : ServerRequest {
  EmailLoginRequest(std::string email, std::string password);
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// The player accepts the terms that the server has shown.
struct PrivacyTermsAcceptedRequest : ServerRequest {
  explicit PrivacyTermsAcceptedRequest(std::string id)
      : ServerRequest(ServerCommands::PrivacyTermsAccepted, {StringData("id", std::move(id))}) {}
};

}  // namespace Integration

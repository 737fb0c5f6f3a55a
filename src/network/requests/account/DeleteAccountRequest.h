#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"

namespace Integration {

// Deletes the account. The answer ends the session.
struct DeleteAccountRequest : ServerRequest {
  DeleteAccountRequest() : ServerRequest(ServerCommands::DeleteAccount) {}
};

}  // namespace Integration

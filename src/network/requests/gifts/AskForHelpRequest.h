#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Gifts.h"

namespace Integration {

// Asks friends for a gift. The social network has an id for the message that went to them.
struct AskForHelpRequest : ServerRequest {
  AskForHelpRequest(std::string requestId, std::vector<std::string> ids)
      : ServerRequest(ServerCommands::AskForHelp,
                      {StringData("requestId", std::move(requestId)), StringArrayData("ids", std::move(ids))}) {}
};

}  // namespace Integration

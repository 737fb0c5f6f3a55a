#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Gifts.h"

namespace Integration {

// Answers friends who have asked for a gift.
struct SendHelpRequest : ServerRequest {
  SendHelpRequest(std::vector<std::string> ids, bool declined)
      : ServerRequest(ServerCommands::SendHelp,
                      {StringArrayData("ids", std::move(ids)), BoolData("declined", declined)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Gifts.h"

namespace Integration {

// Invites friends. The social network has an id for the message that went to them.
struct SendInvitesRequest : ServerRequest {
  SendInvitesRequest(std::string requestId, std::vector<std::string> ids)
      : ServerRequest(ServerCommands::SendInvite,
                      {StringData("requestId", std::move(requestId)), StringArrayData("ids", std::move(ids)),
                       StringArrayData("tokenIds", {})}) {}
};

}  // namespace Integration

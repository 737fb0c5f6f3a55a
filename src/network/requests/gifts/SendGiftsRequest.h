#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Gifts.h"

namespace Integration {

// Gifts for friends. The social network has an id for the message that went to them.
struct SendGiftsRequest : ServerRequest {
  SendGiftsRequest(std::string requestId, std::vector<std::string> ids)
      : ServerRequest(ServerCommands::SendGifts,
                      {StringData("requestId", std::move(requestId)), StringArrayData("ids", std::move(ids))}) {}
};

}  // namespace Integration

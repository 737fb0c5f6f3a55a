#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Gifts.h"

namespace Integration {

// Takes gifts of friends.
struct CollectGiftRequest : ServerRequest {
  explicit CollectGiftRequest(std::vector<std::string> ids)
      : ServerRequest(ServerCommands::CollectGifts, {StringArrayData("ids", std::move(ids))}) {}
};

}  // namespace Integration

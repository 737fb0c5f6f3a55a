#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Carousel.h"

namespace Integration {

// The player goes to another room of the lobby.
struct ChangeRoomRequest : ServerRequest {
  explicit ChangeRoomRequest(std::string roomId)
      : ServerRequest(ServerCommands::ChangeRoom, {StringData("roomId", std::move(roomId))}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Outreach.h"

namespace Integration {

// What the player has chosen in a poll.
struct CommunityOutreachSubmitPollRequest : ServerRequest {
  CommunityOutreachSubmitPollRequest(std::string messageId, int response)
      : ServerRequest(ServerCommands::CommunityOutreachSubmitPoll,
                      {StringData("messageId", std::move(messageId)), IntData("response", response)}) {}
};

}  // namespace Integration

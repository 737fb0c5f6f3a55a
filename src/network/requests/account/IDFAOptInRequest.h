#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Account.h"
#include "integration/casino/PlayerFlags.h"

namespace Integration {

// Whether the player lets his device be recognised by advertisers.
struct IDFAOptInRequest : ServerRequest {
  explicit IDFAOptInRequest(Vorq::Casino::IDFAActionType lastState)
      : ServerRequest(ServerCommands::IDFAOptIn, {StringData("idfaLastState", std::string(NameOf(lastState)))}) {}
};

}  // namespace Integration

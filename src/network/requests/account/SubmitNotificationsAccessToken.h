#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Settings.h"

namespace Integration {

// Where push notifications reach this device.
struct SubmitNotificationsAccessToken : ServerRequest {
  explicit SubmitNotificationsAccessToken(std::string token)
      : ServerRequest(ServerCommands::NotificationAccessToken, {StringData("token", std::move(token))}) {}
};

}  // namespace Integration

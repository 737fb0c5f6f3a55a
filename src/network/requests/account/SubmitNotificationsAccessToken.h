#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// Where push notifications reach this device.
struct SubmitNotificationsAccessToken : ServerRequest {
  explicit SubmitNotificationsAccessToken(std::string token)
      : ServerRequest(ServerCommands::NotificationAccessToken, {StringData("token", std::move(token))}) {}
};

}  // namespace Integration

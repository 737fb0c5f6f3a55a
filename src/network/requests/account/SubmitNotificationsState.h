/*
 * Builds a request that carries a single yes or no about push notifications.
 */
#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Settings.h"

namespace Integration {

// Whether the player allows push notifications.
struct SubmitNotificationsState : ServerRequest {
  // Explicit, so that a bare bool does not turn into a request unnoticed.
  explicit SubmitNotificationsState(bool pushNotificationsEnabled)
      : ServerRequest(ServerCommands::NotificationsEnabled,
                      {BoolData("pushNotificationsEnabled", pushNotificationsEnabled)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Settings.h"

namespace Integration {

// The link with which the app was opened.
struct SubmitAppLinkURL : ServerRequest {
  explicit SubmitAppLinkURL(std::string deeplink)
      : ServerRequest(ServerCommands::AppLinkURL, {StringData("deeplink", std::move(deeplink))}) {}
};

}  // namespace Integration

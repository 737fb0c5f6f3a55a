#pragma once

#include "base/ServerRequest.h"
#include "base/commands/players/Settings.h"

namespace Integration {

// Changes a setting that the account keeps: whether the player's wins may be shared, or one with a name.
struct UpdateSettingsRequest : ServerRequest {
  explicit UpdateSettingsRequest(bool shareFlag)
      : ServerRequest(ServerCommands::UpdateSettings, {BoolData("shareFlag", shareFlag)}) {}
  UpdateSettingsRequest(std::string settingName, bool value)
      : ServerRequest(ServerCommands::UpdateSettings, {BoolData(std::move(settingName), value)}) {}
};

}  // namespace Integration

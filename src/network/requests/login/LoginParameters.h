#pragma once

#include "base/ServerRequest.h"

namespace Integration {

// What the app knows of how it came onto this device, and how its player may be reached. Any of it may be missing.
struct InstallDetails {
  std::optional<std::string> AppsFlyerId;  // of the attribution service
  std::optional<std::string> AdvertisingId;
  std::optional<std::string> AppLinkURL;  // with which the app was opened or installed
  std::optional<std::string> PushToken;
  bool PushEnabled = false;
};

// The groups of which logins consist.
namespace LoginParameters {

using Parameters = std::vector<INetworkData>;
Parameters Join(std::initializer_list<Parameters> groups);

Parameters ClientPlatform();
Parameters ClientBuild();  // with the clock's offset from UTC
Parameters DeviceId();
Parameters Device();
Parameters Screen();
Parameters Attribution(const InstallDetails& install);
Parameters AppLink(const std::optional<std::string>& appLinkURL);
Parameters Push(const InstallDetails& install);
// The server expects them and reads neither.
Parameters Hash();
Parameters Timestamp();

}  // namespace LoginParameters

}  // namespace Integration

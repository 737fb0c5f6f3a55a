/*
 * Builds the request that names the player's device and place, with a token if there is one.
 */
#include "AuthenticateUserRequest.h"

#include "base/commands/Session.h"
#include "platform/device/Device.h"

namespace Integration {

static std::vector<INetworkData> Parameters(const std::string& game, std::optional<std::string> userAccessToken) {
  const Platform::DeviceFacts& device = Platform::Device::About();
  // An empty name is sent as "Lobby", so the machineId is filled in there too.
  std::vector<INetworkData> parameters = {StringData("machineId", game.empty() ? "Lobby" : game),
                                          StringData("uniqueDeviceId", device.id)};
  // Without a token the parameter is left out altogether, which is why the list grows step by
  // step.
  if (userAccessToken) parameters.push_back(StringData("userAccessToken", std::move(userAccessToken)));
  parameters.push_back(StringData("deviceModel", device.model));
  parameters.push_back(StringData("osVersion", device.system));
  return parameters;
}

AuthenticateUserRequest::AuthenticateUserRequest(const std::string& game, std::optional<std::string> userAccessToken)
    : ServerRequest(ServerCommands::AuthenticateUser, Parameters(game, std::move(userAccessToken))) {}

}  // namespace Integration

#include "EmailLoginRequest.h"

#include "base/commands/Session.h"
#include "platform/device/Device.h"

namespace Integration {

using namespace LoginParameters;

EmailLoginRequest::EmailLoginRequest(std::string email, std::string password)
    : ServerRequest(ServerCommands::LoginEmail,
                    Join({{StringData("email", std::move(email)), StringData("password", std::move(password))},
                          ClientPlatform(),
                          ClientBuild(),
                          {StringData("deviceModel", Platform::Device::About().model),
                           StringData("osVersion", Platform::Device::About().system)},
                          Screen()})) {}

}  // namespace Integration

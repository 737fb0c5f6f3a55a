#include "AppleLoginRequest.h"

#include "base/commands/Session.h"

namespace Integration {

using namespace LoginParameters;

static Parameters DisplayName(std::optional<std::string> name) {
  return name ? Parameters{StringData("displayName", std::move(name))} : Parameters();
}

static Parameters Install(const std::optional<InstallDetails>& install) {
  return install ? Join({Attribution(*install), AppLink(install->AppLinkURL), Push(*install)}) : Parameters();
}

AppleLoginRequest::AppleLoginRequest(std::string identityToken, std::optional<std::string> displayName,
                                     const std::optional<InstallDetails>& install)
    : ServerRequest(ServerCommands::LoginApple, Join({{StringData("identityToken", std::move(identityToken))},
                                                      DisplayName(std::move(displayName)),
                                                      Install(install),
                                                      DeviceId(),
                                                      ClientPlatform(),
                                                      ClientBuild(),
                                                      Device(),
                                                      Screen()})) {}

}  // namespace Integration

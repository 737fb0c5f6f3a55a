#include "FacebookLoginRequest.h"

#include "base/commands/Session.h"

namespace Integration {

using namespace LoginParameters;

static Parameters AccessToken(std::string token) { return {StringData("userAccessToken", std::move(token))}; }

static Parameters LimitedLogin(std::optional<bool> use) {
  return use ? Parameters{BoolData("useLimitedLogin", *use)} : Parameters();
}

FacebookLoginRequest::FacebookLoginRequest(std::string accessToken, const std::optional<std::string>& appLinkURL)
    : ServerRequest(ServerCommands::LoginFacebook, Join({AccessToken(std::move(accessToken)),
                                                         appLinkURL ? AppLink(appLinkURL) : Parameters(),
                                                         ClientPlatform(),
                                                         ClientBuild(),
                                                         Hash(),
                                                         Device(),
                                                         {StartupToken()},
                                                         Timestamp(),
                                                         Screen()})) {}

FacebookLoginRequest::FacebookLoginRequest(std::string accessToken, const InstallDetails& install,
                                           std::optional<bool> useLimitedLogin)
    : ServerRequest(ServerCommands::LoginFacebook, Join({AccessToken(std::move(accessToken)),
                                                         DeviceId(),
                                                         ClientPlatform(),
                                                         Attribution(install),
                                                         ClientBuild(),
                                                         AppLink(install.AppLinkURL),
                                                         Push(install),
                                                         Hash(),
                                                         Device(),
                                                         {StartupToken()},
                                                         Timestamp(),
                                                         LimitedLogin(useLimitedLogin),
                                                         Screen()})) {}

}  // namespace Integration

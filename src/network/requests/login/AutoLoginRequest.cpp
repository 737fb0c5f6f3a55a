#include "AutoLoginRequest.h"

#include "base/commands/Session.h"

namespace Integration {

using namespace LoginParameters;

AutoLoginRequest::AutoLoginRequest(std::string sessionToken, const InstallDetails& install)
    : ServerRequest(ServerCommands::LoginAuto, Join({{StringData("appToken", std::move(sessionToken))},
                                                     Attribution(install),
                                                     ClientPlatform(),
                                                     ClientBuild(),
                                                     AppLink(install.AppLinkURL),
                                                     Push(install),
                                                     Device(),
                                                     Hash(),
                                                     Timestamp(),
                                                     Screen()})) {}

}  // namespace Integration

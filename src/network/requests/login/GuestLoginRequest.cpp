#include "GuestLoginRequest.h"

#include "base/commands/Session.h"

namespace Integration {

using namespace LoginParameters;

GuestLoginRequest::GuestLoginRequest(const InstallDetails& install)
    : ServerRequest(ServerCommands::LoginGuest,
                    Join({DeviceId(), Attribution(install), ClientPlatform(), ClientBuild(),
                          AppLink(install.AppLinkURL), Push(install), Device(), Hash(), Timestamp(), Screen()})) {}

}  // namespace Integration

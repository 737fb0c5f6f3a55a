#include "SmsClientProxy.h"

#include "ExternalServicesUtils.h"
#include "base/AppSettings.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

void SmsClientProxy::SendInviteSms() {
  std::string text = ReplaceAll("Hi! Play with me and win big at %DT%. \n\n${URL}", "${URL}", referralUrl);
  text = ReplaceAll(text, "%DT%", Integration::AppSettings::AppName());
  Platform::Device::OpenLink("sms:?body=" + ExternalServicesUtils::EscapeForLink(text));
}

}  // namespace Vorq::Casino

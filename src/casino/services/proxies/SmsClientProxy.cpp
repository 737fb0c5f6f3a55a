#include "SmsClientProxy.h"

#include "ExternalServicesUtils.h"
#include "base/AppSettings.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

void SmsClientProxy::SendInviteSms() {
  using Utils = ExternalServicesUtils;
  std::string text = Utils::Fill("Hi! Play with me and win big at %DT%. \n\n${URL}", "${URL}", referralUrl);
  text = Utils::Fill(text, "%DT%", Integration::AppSettings::AppName());
  Platform::Device::OpenLink("sms:?body=" + Utils::EscapeForLink(text));
}

}  // namespace Vorq::Casino

#include "EmailClientProxy.h"

#include "ExternalServicesUtils.h"
#include "base/TakeValue.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

using Integration::TextOf;

void EmailClientProxy::SetReferralData(const std::string& url, const std::string& id) {
  referralUrl = url;
  referralId = id;
}

void EmailClientProxy::SetStringConstants(const Integration::INetworkData& constants) {
  feedbackAddress = TextOf(constants["feedbackAddress"]);
  feedbackSubject = TextOf(constants["feedbackSubject"]) + "PLAYER ID: %PID%";
  inviteSubject = TextOf(constants["inviteSubject"]);
  inviteBody = TextOf(constants["inviteBody"]) + " \n\n${URL}";
}

static void Compose(const std::string& address, const std::string& subject, const std::string& body) {
  using Utils = ExternalServicesUtils;
  Platform::Device::OpenLink("mailto:" + address + "?subject=" + Utils::EscapeForLink(subject) +
                             "&body=" + Utils::EscapeForLink(body));
}

void EmailClientProxy::SendFeedbackEmail() {
  Compose(feedbackAddress, ReplaceAll(feedbackSubject, "%PID%", referralId), "PLAYER ID: " + referralId);
}

void EmailClientProxy::SendInviteEmail() { Compose("", inviteSubject, ReplaceAll(inviteBody, "${URL}", referralUrl)); }

}  // namespace Vorq::Casino

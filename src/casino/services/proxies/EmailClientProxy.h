#pragma once

#include "IEmailClientProxy.h"
#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

// The game server names the address, most of the words and the link that invites.
class EmailClientProxy : public Object, public virtual IEmailClientProxy {
 public:
  void SetReferralData(const std::string& url, const std::string& id);
  void SetStringConstants(const Integration::INetworkData& constants);

  void SendFeedbackEmail() override;
  void SendInviteEmail() override;

 private:
  std::string referralUrl, referralId;
  std::string feedbackAddress, feedbackSubject, inviteSubject, inviteBody;
};

}  // namespace Vorq::Casino

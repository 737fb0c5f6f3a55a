#pragma once

#include "ISmsClientProxy.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

class SmsClientProxy : public Object, public virtual ISmsClientProxy {
 public:
  void SendInviteSms() override;
  void SetReferralUrl(const std::string& url) override { referralUrl = url; }

 private:
  std::string referralUrl;
};

}  // namespace Vorq::Casino

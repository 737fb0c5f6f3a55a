#pragma once

#include <string>

namespace Vorq::Casino {

// Begins a text message in the device's own app, where the player chooses to whom it goes.
class ISmsClientProxy {
 public:
  virtual ~ISmsClientProxy() = default;

  virtual void SendInviteSms() = 0;
  virtual void SetReferralUrl(const std::string& url) = 0;
};

}  // namespace Vorq::Casino

#pragma once

namespace Vorq::Casino {

// Begins a mail in the player's own mail app, where he sends it or not.
class IEmailClientProxy {
 public:
  virtual ~IEmailClientProxy() = default;

  virtual void SendFeedbackEmail() = 0;
  virtual void SendInviteEmail() = 0;
};

}  // namespace Vorq::Casino

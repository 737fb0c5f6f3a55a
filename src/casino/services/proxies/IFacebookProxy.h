#pragma once

#include "casino/services/IExternalServicesManager.h"
#include "integration/services/IFacebookSession.h"

namespace Vorq::Casino {

// What a player may be asked to show of himself when he logs in.
struct FacebookPermissions {
  static constexpr char PublicProfile[] = "public_profile";
  static constexpr char Email[] = "email";
  static constexpr char UserFriends[] = "user_friends";
};

// The social network and the player's friends there.
class IFacebookProxy : public virtual Integration::IFacebookSession {
 public:
  virtual void Logout() = 0;
  // Why the last login came to nothing. Empty when the player has given it up himself.
  virtual std::string LoginError() const = 0;

  // Friends get gifts, or are asked for some. GiftFailedEvent tells when nobody was reached.
  virtual void SendGifts(const std::vector<std::string>& userIdList, bool giftBack) = 0;
  virtual void SendHelpRequests(const std::vector<std::string>& userIdList) = 0;
  // The player chooses whom to invite among those that he has not invited yet.
  virtual void SendInvites() = 0;

  // Redeems a gift card of the network's own shop.
  virtual void RedeemGiftCard() = 0;
  virtual void SetAdvertiserTracking(bool enabled) = 0;

  using SentEvent =
      Event<const std::string&, const std::vector<std::string>&>;  // the request's id, and whom it reached
  SentEvent GiftsSentEvent, HelpRequestsSentEvent, InvitesSentEvent;
  Event<> GiftFailedEvent;
  Event<> LoggedInEvent;
  Event<> LoggedOutEvent;
};

// Lets the player show his friends something, such as a great win.
class IShareProxy {
 public:
  virtual ~IShareProxy() = default;

  // That of the app. Empty where there is none.
  static Ref<IShareProxy> Instance() {
    const auto services = IExternalServicesManager::Instance();
    return services ? services->ShareProxy() : nullptr;
  }

  virtual bool ShareEnabled() const = 0;
  virtual void ShareContent(const std::string& contentUrl) = 0;

  Event<const std::string&> ContentSharedEvent;
};

}  // namespace Vorq::Casino

#pragma once

#include "IFacebookProxy.h"
#include "IPurchaseProxy.h"
#include "base/INetworkData.h"
#include "platform/services/SocialNetwork.h"

namespace Vorq::Casino {

using Integration::INetworkData;

class FacebookProxy : public Component,
                      public virtual IFacebookProxy,
                      public virtual IShareProxy,
                      public virtual IPurchaseProxy {
 public:
  void Init();
  bool Initialized() const override { return isInitialized; }

  void Login(bool updatePermissions);
  void LoginWithPermissions(const std::vector<std::string>& permissions);
  void Logout() override;
  std::string LoginError() const override { return loginError; }
  bool LoggedIn() const override { return network->IsLoggedIn(); }
  std::string UserAccessToken() const override;

  void SendGifts(const std::vector<std::string>& userIdList, bool giftBack) override;
  void SendHelpRequests(const std::vector<std::string>& userIdList) override;
  void SendInvites() override;
  void SetPendingInvites(const std::vector<std::string>& tokenList);
  // Who plays now. Friends whom another player has invited are still his to invite.
  void SetAccount(const std::string& id);
  // The titles and messages of these requests.
  void SetStringConstants(const INetworkData& constants);

  bool ShareEnabled() const override { return LoggedIn(); }
  void ShareContent(const std::string& contentUrl) override;

  void PurchaseProduct(const std::string& productId, const std::string& storeId) override;
  void RedeemGiftCard() override;

  void SetAdvertiserTracking(bool enabled) override { network->SetAdvertiserTracking(enabled); }

  Event<> LoginFailedEvent;

 protected:
  void OnCreated() override;
  void Update() override;
  void OnApplicationFocus(bool) override { ContentShared(); }

 private:
  using Network = Platform::SocialNetwork;

  void SetCovered(bool covered);
  void LoginFinished(const Network::LoginResult& result);
  Routine LosePatience();
  void SendToFriends(const Network::AppRequest& request, const SentEvent& sent);
  void InvitesSent(const Network::AppRequestResult& result);
  Routine EndShare();
  void ContentShared();
  void PaymentFinished(const std::string& answer);

  std::unique_ptr<Network> network;
  bool isInitialized = false, isInitializing = false;
  bool dialogOpened = false;
  std::string loginError;
  bool isCovered = false;  // a page of the network lies over the game, which stands still
  RoutineHandle loginWait, shareWait;

  struct {
    std::string sendInviteTitle, sendInviteMessage, sendGiftTitle, sendGiftMessage, sendGiftBackMessage;
    std::string requestHelpTitle, requestHelpMessage;
  } texts;
  std::string account;                           // of the player
  std::vector<std::string> pendingInviteTokens;  // whom he has invited already

  bool outboundShare = false;
  std::string outboundShareUrl;
  std::string pendingPurchaseId, pendingStoreId;
};

}  // namespace Vorq::Casino

/*
 * Declares the gifting window, which keeps the open tab and the models it draws from, and reports
 * to its owner through events. The owner calls Init first and SetTabState after it, and from then
 * on the window redraws itself when the models change. Requests to friends go directly to the
 * Facebook proxy, while collecting, answering requests for help, codes, the store and logins are
 * left to whoever listens to the events.
 */
#pragma once

#include "GiftingButtons.h"
#include "GiftingScrollList.h"
#include "casino/events/ClientEvents.h"
#include "casino/icons/NotificationCount.h"
#include "casino/model/ICasinoModel.h"
#include "casino/popups/PopupComponent.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "casino/views/ScreenDim.h"

namespace Vorq::Casino {

// The player and his friends: whom to ask for help, what to collect, whom to invite, and who gets a gift.
class GiftingPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // Subscribes to buttons, rows and models without removing earlier subscriptions, so it is meant
  // to run once for each popup.
  void Init(const ICasinoModel& casinoModel);
  // With useArrayData the player is led to the requests for help when there is nothing to collect.
  void SetTabState(GiftingPopupTab tab, bool useArrayData);
  // Takes the tab as it is, even if its list is empty.
  void SetTabState(GiftingPopupTab tab);
  void ShowScreenDim(bool show);
  // Public because the controller calls it when a popup above this one has closed.
  void UpdateButtonState();

  Rect CollectButtonBounds;  // of the button that was pressed last, from which the coins fly

  // CollectButtonBounds is set before this is raised. With watchAd the list holds exactly one id.
  Event<bool /*watchAd*/, const std::vector<std::string>& /*giftIds*/> CollectGiftsEvent;
  Event<const std::vector<std::string>& /*helpIds*/, bool /*sendHelp*/> SendHelpEvent;
  Event<> GetCoinsEvent, RedeemCode, EmailInviteEvent, SmsInviteEvent;
  Event<> FacebookConnectEvent, UpdatePermissionsEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void ComponentHidden() override;

 private:
  using Button = Foundation::IAnalyticButton;
  using ButtonRef = Ref<Foundation::AnalyticButton>;
  using Text = Ref<Foundation::TextFieldWrapper>;

  // Null when there are no external services.
  static Ref<IFacebookProxy> Friends();
  static bool LoggedIn();

  void Refresh();
  void UpdateScrollHeaders();
  void UpdateScrollContent(bool resetPosition);
  // The list is a copy, since the routine runs on after its caller.
  Routine DelayRedraw(GiftList items, bool resetPosition);
  // Refreshes the rows in place, whereas UpdateScrollContent hands over a new list of items.
  void Redraw() { scrollList->Refresh(); }
  void UpdateOverlayState();
  void UpdateGiftCount();
  void UpdateNotifications();
  void PlayerModelUpdateHandler();
  void ShowHelpInfo();
  void ShowInviteInfo();

  template <GiftingPopupTab tab>
  void TabClickHandler(Button&) {
    SetTabState(tab);
  }
  void ProcessAllHandler(Button&);
  void SelectAllHandler(Button&);
  void GetCoinsHandler(Button&);
  void RedeemCodeHandler(Button&) { RedeemCode(); }
  void EmailHandler(Button&) { EmailInviteEvent(); }
  void SmsHandler(Button&) { SmsInviteEvent(); }
  GiftList GiftsWith(const std::string& giftId) const;
  void CollectGiftHandler(const std::string& giftId, const Rect& button, bool watchAd);
  void FilmWatchedHandler();
  void SendGiftHandler(const std::string& friendId);
  void AskForHelpHandler(const std::string& friendId);
  void SendHelpHandler(const std::string& helpId, bool sendHelp);
  void FacebookConnectHandler() { FacebookConnectEvent(); }
  void UpdatePermissionsHandler() { UpdatePermissionsEvent(); }
  void GiftFailedHandler();

  Ref<FacebookPermissionsOverlay> permissionsOverlay;
  Ref<Casino::ScreenDim> screenDim;
  ButtonRef askForHelpTab, collectGiftsTab, inviteFriendsTab, sendGiftsTab;
  Ref<NotificationCount> giftsReceivedNotification, helpReceivedNotification;
  Ref<ProcessAllButton> processAllButton;
  Ref<SelectAllButton> selectAllButton;
  ButtonRef getCoinsButton, redeemCodeButton, emailInviteButton, smsInviteButton;
  Text giftCounterText, infoText, inviteInfoText, inviteRewardHeaderText, inviteRewardMobile;
  Ref<SceneObject> askForHelpHeader, collectGiftHeader, inviteHeader, inviteMobileHeader, sendGiftHeader;
  // The header's text with its marker still in it, from which each new text is made.
  std::string initialInviteRewardHeaderString;
  Ref<GiftingScrollList> scrollList;
  Ref<SceneObject> scrollContainer;

  // Read by all the update methods, so it has to change before they are called.
  GiftingPopupTab currentTab = GiftingPopupTab::AskForHelp;
  Ref<IGiftingModel> giftingModel;
  Ref<IPlayerModel> playerModel;
  // Replaced at each update of the player model and shown as the last row while the player is not
  // connected.
  Counted<FacebookConnectModel> facebookConnectModel;
  std::string filmedGift;  // for which the player has asked for the last film
  // 0 stands for a bonus that is not known yet, and the reward text is left blank for it.
  std::int64_t inviteBonus = 0;
  // Empty until a bonus other than 0 has arrived.
  std::string inviteDisclaimerText;
  // The rebuild that waits for the next frame. It is stopped before another one starts, so at most
  // one is pending.
  RoutineHandle redraw;
};

}  // namespace Vorq::Casino

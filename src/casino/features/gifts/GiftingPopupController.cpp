/*
 * Connects the gifting popup with the server, the adverts, the mail and message clients and the
 * event queue. Init prepares the popup, subscribes to its events and only then chooses the tab. A
 * collected gift takes the way from the popup's event to a request or an advert, and comes back as
 * the model's GiftCollectedEvent, which starts the coins. Other popups, including the one for
 * referral codes, are shown above this one as children, and the queue is looked at again when the
 * code popup closes.
 */
#include "GiftingPopup.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/players/Referrals.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/popups/PopupController.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IEmailClientProxy.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/services/proxies/ISmsClientProxy.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/requests/gifts/CollectGiftRequest.h"
#include "network/requests/gifts/SendHelpRequest.h"

namespace Vorq::Casino {

using Foundation::IVisualComponent;
using Integration::ICasinoAssetBundleManager;
using Integration::INetworkManager;

// Takes to the server what the player does with his gifts. Sending some is the social network's business.
class GiftingPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleEventQueue(IEventQueueModel& eventQueueModel) override;

 protected:
  std::vector<std::string> EventsProcessedAsChildPopups() const override;
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  void ChildEventPopupShowingHandler(IVisualComponent& child) override;
  void ChildEventPopupHidingHandler(IVisualComponent& child) override;

 private:
  static Ref<IExternalServicesManager> Services() { return IExternalServicesManager::Instance(); }

  void GiftCollectedHandler();
  void CollectGiftsHandler(bool watchAd, const std::vector<std::string>& giftIds);
  void SendHelpHandler(const std::vector<std::string>& helpIds, bool sendHelp) {
    // The request takes the opposite of the popup's flag: help that is granted is sent as false,
    // and a refusal as true.
    INetworkManager::Send(Integration::SendHelpRequest(helpIds, !sendHelp));
  }
  void GetCoinsHandler() {
    // The store is queued before the popup hides, so its event is already waiting when this popup
    // goes.
    Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::CoinStore));
    popup->Hide();
  }
  void RedeemCodeHandler();
  void ReferralCodeHiddenHandler(IVisualComponent&);

  Ref<GiftingPopup> popup;
  Ref<PopupLayerComponent> referralCodePopup;  // from its first use on
};
// Registers the controller for popups of the type Gifting, so that it needn't be created by name
// anywhere.
static const PopupControllerFor<GiftingPopupController> gifting(PopupLayerComponentType::Gifting);

void GiftingPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                                  Counted<IEventData> eventData) {
  PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  popup = popupComponent.As<GiftingPopup>();
  // With a component of another type popup stays null and nothing is subscribed. OverlayContainer
  // and HandleEventQueue check for that.
  if (!popup) return LogIncompatibleComponentError();
  // Must precede SetTabState, which reads the model that Init stores.
  popup->Init(*ICasinoModel::Instance());
  popup->CollectGiftsEvent.Add(this, &GiftingPopupController::CollectGiftsHandler);
  popup->SendHelpEvent.Add(this, &GiftingPopupController::SendHelpHandler);
  popup->GetCoinsEvent.Add(this, &GiftingPopupController::GetCoinsHandler);
  popup->RedeemCode.Add(this, &GiftingPopupController::RedeemCodeHandler);
  popup->EmailInviteEvent.Add({this, [] { Services()->EmailClientProxy()->SendInviteEmail(); }});
  popup->SmsInviteEvent.Add({this, [] { Services()->SmsClientProxy()->SendInviteSms(); }});
  // Both logins use the same event. The flag is false for connecting and true for asking for
  // permissions again.
  popup->FacebookConnectEvent.Add({this, [] { Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false)); }});
  popup->UpdatePermissionsEvent.Add({this, [] { Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, true)); }});
  ICasinoModel::Instance()->GiftingModel()->GiftCollectedEvent.Add(this, &GiftingPopupController::GiftCollectedHandler);
  const auto event = eventData.As<TriggerGiftingPopupEvent>();
  // Without event data the tab for collecting opens. The overload with one argument is used, so
  // the tab is shown even when it has nothing in it.
  popup->SetTabState(event ? event->DefaultTab : GiftingPopupTab::CollectGifts);
}

void GiftingPopupController::GiftCollectedHandler() {
  // The bounds are those of the last press, which the popup stored before it raised
  // CollectGiftsEvent.
  IAnimationOverlayController::Instance()->BringCoins(popup->CollectButtonBounds);
}

void GiftingPopupController::CollectGiftsHandler(bool watchAd, const std::vector<std::string>& giftIds) {
  if (!watchAd) return INetworkManager::Send(Integration::CollectGiftRequest(giftIds));
  // An advert is for one gift, so only the first id is passed on. The list must not be empty, and
  // the popup sends exactly one id in this case.
  IIntegratedAdsProxy::Instance()->ShowRewardAd(AdType::GiftCollect, {{"giftId", giftIds[0]}});
}

// What comes while the popup is open is shown over it. The reward for a code waits until the code is out of the way.
std::vector<std::string> GiftingPopupController::EventsProcessedAsChildPopups() const {
  std::vector<std::string> types = {ServerCommands::TriggerAwardSequencePresentationEvent,
                                    ServerCommands::IntegratedAdReward};
  // Before its first use the code popup doesn't exist, which counts as closed.
  const bool isCodeOpen = referralCodePopup && referralCodePopup->VisualState() != Foundation::ComponentState::Hidden;
  if (!isCodeOpen) types.push_back(ServerCommands::ReferralRewardClaimed);
  return types;
}

void GiftingPopupController::HandleEventQueue(IEventQueueModel& eventQueueModel) {
  PopupComponentController::HandleEventQueue(eventQueueModel);
  // Events that arrive while the popup is hidden are not shown from here.
  if (popup && popup->ShownOrShowing()) CheckForAndShowNextQueuedEvent();
}

void GiftingPopupController::ChildEventPopupShowingHandler(IVisualComponent& child) {
  if (const auto record = child.OpenAnalytic()) record->parameters.Auto = true;  // nobody has asked for it
  // Silences the popup's music under the child. ChildEventPopupHidingHandler brings it back to 1.
  popup->AdjustComponentMusicVolume(0, 0.25f);
}

void GiftingPopupController::ChildEventPopupHidingHandler(IVisualComponent& child) {
  PopupComponentController::ChildEventPopupHidingHandler(child);
  popup->AdjustComponentMusicVolume(1, 0.25f);
  // What the child did may have changed the player's referral or the gifts, on which the buttons
  // depend.
  popup->UpdateButtonState();
}

void GiftingPopupController::RedeemCodeHandler() {
  // The view is built at the first click and used again afterwards. Subscribing and adding the
  // child controller belong in this branch, or each click would do them once more.
  if (!referralCodePopup) {
    const auto view = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<PopupLayerComponent>(
        Integration::AssetData::FromId("application/Popup_ReferralCode_Entry"));
    // referralCodePopup is still null here, so the next click tries to load it again.
    if (!view) return;
    referralCodePopup = view->Owner().Copy(*OverlayContainer()).Get<PopupLayerComponent>();
    referralCodePopup->ComponentHiddenEvent.Add(this, &GiftingPopupController::ReferralCodeHiddenHandler);
    AddChildPopupController(referralCodePopup,
                            PopupController::CreatePopupComponentController(referralCodePopup, false, nullptr));
  }
  referralCodePopup->Show();
  // The dim is lifted in ReferralCodeHiddenHandler, so each Show of the code popup needs that
  // event to follow.
  popup->ShowScreenDim(true);
}

void GiftingPopupController::ReferralCodeHiddenHandler(IVisualComponent&) {
  popup->ShowScreenDim(false);
  // A claimed referral reward is held back while the code popup is open, so the queue has to be
  // asked again once it has gone.
  CheckForAndShowNextQueuedEvent();
}

}  // namespace Vorq::Casino

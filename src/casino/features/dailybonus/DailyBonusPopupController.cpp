/*
 * Connects the wheel popup with the model and the server. A free spin sends the collect request, a
 * paid one starts a purchase for diamonds, and the result comes back through the model's event. A
 * paid wheel may turn only when its result is in and nothing covers it, so the closing dialog, the
 * finished child popups and the arriving result all report through HandlePurchaseDialogClosed, and
 * the popup decides whether to spin. On hiding, the coins fly to the balance.
 */
#include "DailyBonusPopup.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/CoinTicket.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/services/IExternalServicesManager.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/DailyBonusCollectRequest.h"

namespace Vorq::Casino {

// Has the server turn the wheel, and sells further turns.
class DailyBonusPopupController final : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<DailyBonusPopup>();
    // With another kind of component nothing below is connected, and popup stays null.
    if (!popup) return LogIncompatibleComponentError();
    // Tells the popup which of the two paid offers it stands for; SetModel shows the prizes by
    // that choice.
    popup->SetData(eventData);
    popup->SetModel(Model());
    popup->PurchaseSpinEvent.Add(this, &DailyBonusPopupController::PurchaseSpinHandler);
    popup->SpinDailyBonusWheelEvent.Add(this, &DailyBonusPopupController::SpinWheelHandler);
    popup->FacebookConnectEvent.Add(this, &DailyBonusPopupController::FacebookConnectHandler);
    popup->ComponentHidingEvent.Add(this, &DailyBonusPopupController::HidingHandler);
    Model()->DailyBonusCollectedEvent.Add(this, &DailyBonusPopupController::ResultHandler);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &DailyBonusPopupController::NetworkDataErrorHandler);
    const auto state = ICasinoModel::Instance()->ApplicationStateModel();
    state->PurchaseSuccessEvent.Add(this, &DailyBonusPopupController::PaidHandler);
    state->PurchaseFailedEvent.Add({this, [this](ProductCurrencyType) { isBuying = false; }});
  }

  bool OutlastsPurchases() const override { return true; }
  void HandleDialogClosed(DialogType dialogType) override {
    PurchasePopupComponentController::HandleDialogClosed(dialogType);
    // A child popup still covers the wheel; ChildEventPopupQueueExhausted reports when it is gone.
    if (EndsPurchase(dialogType) && popup && !CurrentChildEventPopupComponent()) popup->HandlePurchaseDialogClosed();
  }

 protected:
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  // Whatever stood before the wheel is gone.
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& shown) override {
    PurchasePopupComponentController::ChildEventPopupQueueExhausted(shown);
    // An empty list means that nothing stood before the wheel, so there is nothing new to report.
    if (!shown.empty()) popup->HandlePurchaseDialogClosed();
  }

 private:
  static Ref<IDailyBonusModel> Model() { return ICasinoModel::Instance()->DailyBonusModel(); }
  static Ref<IAnimationOverlayController> Overlay() { return IAnimationOverlayController::Instance(); }

  void SpinWheelHandler() {
    // Taken out before the request goes, so the turn now being used is not offered again from the
    // queue.
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(ServerCommands::TriggerDailyBonus);
    const bool isConnected = IExternalServicesManager::Instance()->FacebookLoggedIn();
    Integration::INetworkManager::Send(Integration::DailyBonusCollectRequest(isConnected));
  }
  // The wheel has yet to show it, while coins from the popup before it may still fly.
  void ResultHandler(const DailyBonusResultData& result) {
    // HidingHandler has already set the prize to zero for a popup on its way out, and a late
    // result must not bring it back.
    if (!popup->HiddenOrHiding()) prize = result.TotalCoinsWon;
    // He may have read the thanks for a turn before the server tells what it has brought.
    const bool isFree = !IDialogController::Instance()->DialogShown() && !CurrentChildEventPopupComponent();
    // Does nothing on the free wheel, which takes its result from the model's event itself.
    if (isFree) popup->HandlePurchaseDialogClosed();
  }
  // The wheel would turn for ever.
  void NetworkDataErrorHandler(const INetworkData& message) {
    // The model raises this error too when a collect reply has no winning index. Errors of other
    // commands leave the popup open.
    if (TextOf(message["command"]) == ServerCommands::DailyBonusCollect) popup->Hide();
  }

  void PurchaseSpinHandler(const Counted<IEventData>& event) {
    const auto offer = event.As<TriggerDailyBonusPowerUpEvent>();
    if (!offer) return;
    // Set before the purchase begins, so that an answer that comes at once finds it.
    isBuying = true;
    BuyForDiamonds(offer->ProductData, popup->DiamondBalanceBounds(), popup->SpinButtonBounds());
  }
  // What was paid may also be diamonds, which the player has bought over the wheel.
  void PaidHandler(ProductCurrencyType) {
    // The mark is cleared even when the result is there already; the popup then has nothing to
    // wait for. A success without the mark belongs to another purchase and is ignored.
    if (std::exchange(isBuying, false) && !Model()->ResultData()) popup->AwaitTurn();
  }

  void FacebookConnectHandler() { Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false)); }

  void HidingHandler(Foundation::IVisualComponent&) {
    // Reset before the check below, so it is also done when the wheel has not stopped.
    prize = 0;
    if (!popup->BonusCollected()) return;
    // The stream starts from this point by its id, so the bounds of the button are registered
    // first.
    Overlay()->RegisterUiAnimationPoint(UIAnimationPoint::DailyBonusCollect, popup->CollectButtonBounds());
    Overlay()->CreateAndPlayStreamAnimation(AnimationOverlayType::CoinStream,
                                            {.EmissionDuration = 2,
                                             .StartPointId = UIAnimationPoint::DailyBonusCollect,
                                             .EndPointId = UIAnimationPoint::TopHudCoinBalance});
  }

  Ref<DailyBonusPopup> popup;
  bool isBuying = false;  // a turn
  CoinTicket prize;
};
static const PopupControllerFor<DailyBonusPopupController> controller(PopupLayerComponentType::DailyBonus);

}  // namespace Vorq::Casino

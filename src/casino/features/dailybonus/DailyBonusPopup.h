#pragma once

#include "DailyBonusResultScreen.h"
#include "DailyBonusWheel.h"
#include "base/commands/rewards/DailyBonus.h"
#include "casino/popups/PopupLayerComponent.h"

namespace Vorq::Casino {

// The wheel of the day and, when it stands still, what it has brought. The popup comes and goes with the wheel.
class DailyBonusPopup : public PopupLayerComponent {
 public:
  void Describe(Fields& fields) override;
  bool HasMusic() const override { return true; }  // which the wheel may bring

  virtual void SetData(const Counted<IEventData>& /*eventData*/) {}
  virtual void SetModel(const Ref<IDailyBonusModel>& model);
  // A purchase is through, and nothing more is to be said about it.
  virtual void HandlePurchaseDialogClosed() {}
  // A turn is paid, and the server has yet to tell of it.
  virtual void AwaitTurn() {}

  using PopupLayerComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;
  // Another wheel follows in the same place.
  void TransitionOut() {
    Leave([this] { wheel->TransitionOut(); });
  }
  Ref<SceneObject> BackgroundFor(const IEventData& next) const override;

  // In the world.
  Rect CollectButtonBounds() const { return resultScreen->CollectButtonBounds(); }
  Rect SpinButtonBounds() const { return wheel->CollectButtonBounds(); }
  Ref<SceneObject> OverlayContainer() const { return overlayContainer; }
  bool BonusCollected() const { return bonusCollected; }

  Event<> FacebookConnectEvent;
  Event<const Counted<IEventData>& /*offer*/> PurchaseSpinEvent;
  Event<> SpinDailyBonusWheelEvent;

 protected:
  void SetResultData(const DailyBonusResultData& result);

  virtual void DailyBonusCollectedHandler(const DailyBonusResultData& result) { SetResultData(result); }
  virtual void ResultScreenCollectBonusHandler();
  virtual void WheelShownHandler(Foundation::IVisualComponent&) { ComponentShown(); }
  virtual void WheelStartSpinHandler() {
    KeepPrizes();
    SpinDailyBonusWheelEvent();
  }
  // The server may tell of them, or change them, when the popup is open. A wheel that turns keeps what it promises.
  virtual void ShowPrizes() { wheel->SetWheelValues(dailyBonusModel->WheelValues()); }
  void KeepPrizes() { dailyBonusModel->DataUpdateEvent.Remove(this, &DailyBonusPopup::ShowPrizes); }

  Ref<DailyBonusWheel> wheel;
  Ref<DailyBonusResultScreen> resultScreen;
  Ref<IDailyBonusModel> dailyBonusModel;

 private:
  void WheelShowingHandler(Foundation::IVisualComponent&) { ComponentShowing(); }
  void WheelSpinAnimationCompleteHandler();
  void FacebookConnectHandler();
  void Leave(const std::function<void()>& hideWheel);
  void ComponentHiddenHandler(Foundation::IVisualComponent&);

  Ref<SceneObject> overlayContainer, wheelBackground;
  bool bonusCollected = false;  // the wheel has stopped
};

// The same with a wheel that has to be paid.
class DailyBonusPowerUpPopup final : public DailyBonusPopup {
 public:
  void SetData(const Counted<IEventData>& eventData) override;
  void SetModel(const Ref<IDailyBonusModel>& model) override;
  void HandlePurchaseDialogClosed() override { SpinWhenPaid(); }
  void AwaitTurn() override { PowerUpWheel()->AwaitTurn(); }
  void HandleBackKey() override { PowerUpWheel()->HandleBackKey(); }

 protected:
  void OnCreated() override;
  // The result is taken when the player can see it.
  void DailyBonusCollectedHandler(const DailyBonusResultData&) override {}
  void ResultScreenCollectBonusHandler() override { Hide(); }
  void WheelShownHandler(Foundation::IVisualComponent& view) override;
  void WheelStartSpinHandler() override {
    if (ShownOrShowing()) PurchaseSpinEvent(sold = Offer());  // its buttons are still seen while it goes
  }
  void ShowPrizes() override {
    if (!Offer()) return;           // it is sold
    DailyBonusPopup::ShowPrizes();  // one more turn of the same wheel need not name them
    ShowOffer(Offer());
  }

 private:
  Ref<DailyBonusPowerUpWheel> PowerUpWheel() const { return wheel.As<DailyBonusPowerUpWheel>(); }
  // What is for sale now. The server may have changed it since it has opened the popup.
  Counted<IEventData> Offer() const;
  void ShowOffer(const Counted<IEventData>& offer);
  void SpinWhenPaid();
  void DismissWheelHandler();

  bool isForCountdown = false;
  Counted<IEventData> sold;  // the next one may be offered before the wheel turns
};

}  // namespace Vorq::Casino

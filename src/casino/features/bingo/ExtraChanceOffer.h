#pragma once

#include "BingoPattern.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

// Offers more time for the card, before all that the player has reached on it is lost.
class ExtraChanceOfferPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // The card can be filled without.
  static bool HasTimeEnough(const IBingoModel& model);

  void SetData(const Ref<IBingoModel>& model);
  void SetLastLocation(bool returnToBingoPopup) { ReturnToBingoPopup = returnToBingoPopup; }
  void UpdateView();
  void UpdateActiveState();

  Rect PurchaseButtonBounds() const { return buyButton->Owner().EnsureRect().WorldRect(); }  // in the world

  bool ReturnToBingoPopup = false;
  Event<const ProductData&> PurchaseProduct;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void CloseClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  void BuyClickHandler(Foundation::IAnalyticButton&) {
    const bool isComingUp = VisualState() == Foundation::ComponentState::Showing;  // he has tapped on what it covers
    if (!isComingUp) PurchaseProduct(model->AddTimeProductData());
  }
  void ConfirmationHidingHandler(Foundation::IVisualComponent&);
  // Puts what the player may lose into the text.
  std::string Fill(const std::string& text) const;
  int Level() const;
  int FallBackLevel() const;
  int BallsAtStake() const;

  Ref<CountdownClock> countdownClock;
  Ref<BingoPattern> bingoPattern;
  Ref<PlaceholderText> levelText, bonusTimeText, priceText, descriptionText;
  std::vector<Ref<PlaceholderText>> ballsRemainingText;
  Ref<Foundation::AnalyticButton> buyButton, noThanksButton;
  Ref<SceneObject> keepBingoBallsContainer, noThanksBingoBallsContainer;
  Ref<UserPromptDialog> confirmationDialog;
  Ref<ScreenDim> dialogBackground;

  Ref<IBingoModel> model;
  bool cardActive = false;  // it has time enough
};

// The offer comes by itself, or over the bingo popup.
class ExtraChanceOfferPopupController final : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleDialogClosed(DialogType dialogType) override;
  bool OutlastsPurchases() const override { return true; }

  Event<bool> CloseExtraChanceOffer;  // whether the player goes back to the lobby

 protected:
  Ref<SceneObject> OverlayContainer() const override { return offer ? offer->OverlayContainer() : nullptr; }
  void ChildEventPopupShowingHandler(Foundation::IVisualComponent& child) override;

 private:
  void CloseHandler();
  void PurchaseHandler(const ProductData& product);
  void UpdateActiveStateHandler() { offer->UpdateActiveState(); }
  void NetworkDataHandler(const INetworkData& message);
  void CloseWhenPaid();

  Ref<ExtraChanceOfferPopup> offer;
  std::optional<std::int64_t> endBeforePurchase;  // until the time that was bought is there
};

}  // namespace Vorq::Casino

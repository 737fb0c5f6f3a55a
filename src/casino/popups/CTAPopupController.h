#pragma once

#include "PopupCTAComponent.h"
#include "PopupComponentController.h"
#include "base/ServerRequest.h"

namespace Vorq::Casino {

// What a popup says beside what stands in its view. The feature's .cpp has one for the event that opens it:
//
//   static const PopupContent<CloverEvent> text([](PopupCTAComponent& popup, const CloverEvent& event) {
//     popup.SetText("Headline", std::to_string(event.Coins));
//   });
//
// Or for a type of popups. Several may have something to say in them; each is asked only when the popup is about what
// it knows.
template <class Event = IEventData>
class PopupContent;

// Stands behind every popup with a button that has no controller of its own. When the popup has a product, the button
// buys that, and the popup stays until it is paid. Otherwise the button closes it, and leads where a PopupRoute says. A
// feature whose popup does more derives its controller from this one.
class CTAPopupController : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  // What was bought is shown over the popup, when it has a place for that.
  bool OutlastsPurchases() const override { return OverlayContainer() != nullptr; }
  void HandleDialogClosed(DialogType dialogType) override;

  using Fill = std::function<void(PopupCTAComponent& popup, const IEventData* event)>;
  static void RegisterContent(std::optional<PopupLayerComponentType> type, Fill fill);

 protected:
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& shown) override;
  // The popup is there and wants its texts. What it is about is in EventData().
  virtual void SetUp(PopupCTAComponent& popup);
  virtual void CTAClickHandler(PopupCTAComponent& clicked);
  // For a button that brings what the server gives. It rests until the answer, and only then closes the popup: the
  // balance counts up when a popup closes, and not by itself. After a refusal the popup closes without any coins
  // flying.
  void CloseWithAnswer(const Integration::ServerRequest& request);

 private:
  void AnswerHandler(const INetworkData& message);
  void RefusedHandler(const INetworkData& message);
  void PurchaseFailedHandler(ProductCurrencyType currency) {
    diamondsWereRefused = currency == ProductCurrencyType::Diamonds;
  }

  Ref<PopupCTAComponent> popup;
  std::string awaited;  // the command that closes the popup
  bool hidePopupAfterAwardSequences = false;
  bool diamondsWereRefused = false;  // the dialog about the purchase is still to close
};

template <class Event>
class PopupContent {
 public:
  explicit PopupContent(void (*fill)(PopupCTAComponent& popup, const Event& event)) : PopupContent({}, fill) {}
  PopupContent(std::optional<PopupLayerComponentType> type,
               void (*fill)(PopupCTAComponent& popup, const Event& event)) {
    CTAPopupController::RegisterContent(type, [fill](PopupCTAComponent& popup, const IEventData* event) {
      if (const auto known = dynamic_cast<const Event*>(event)) fill(popup, *known);
    });
  }
  // Whatever it was that opened the popup.
  PopupContent(PopupLayerComponentType type, void (*fill)(PopupCTAComponent& popup)) {
    CTAPopupController::RegisterContent(type, [fill](PopupCTAComponent& popup, const IEventData*) { fill(popup); });
  }
};

}  // namespace Vorq::Casino

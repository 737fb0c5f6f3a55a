#pragma once

#include "PopupCTAComponent.h"
#include "PopupComponentController.h"

namespace Vorq::Casino {

// Stands behind every popup with a button that has no controller of its own: the button closes it, and leads where a
// PopupRoute says. A feature whose popup says or does more derives its controller from this one.
class CTAPopupController : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;

 protected:
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  // The popup is there and wants its texts. What it is about is in EventData().
  virtual void SetUp(PopupCTAComponent& popup);
  virtual void CTAClickHandler(PopupCTAComponent& clicked) {
    CTAClickEvent(clicked);
    clicked.Hide();
  }

 private:
  Ref<PopupCTAComponent> popup;
};

}  // namespace Vorq::Casino

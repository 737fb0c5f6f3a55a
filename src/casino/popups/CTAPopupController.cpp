#include "PopupCTAComponent.h"
#include "PopupController.h"
#include "casino/events/ClientEvents.h"

namespace Vorq::Casino {

// Stands behind the popups that have one button and one thing to say. Which it is depends on their type.
class CTAPopupController : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<PopupCTAComponent>();
    if (!popup) return LogIncompatibleComponentError();
    popup->CTAClickEvent.Add(this, &CTAPopupController::CTAClickHandler);
    if (const auto maintenance = eventData.As<TriggerUnderMaintenanceEvent>()) {
      popup->SetText("Message", maintenance->Message(), true);
    }
  }

 protected:
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }

 private:
  void CTAClickHandler(PopupCTAComponent& clicked) { clicked.Hide(); }

  Ref<PopupCTAComponent> popup;
};

static const PopupControllerFor<CTAPopupController> underMaintenance(PopupLayerComponentType::UnderMaintenance);

}  // namespace Vorq::Casino

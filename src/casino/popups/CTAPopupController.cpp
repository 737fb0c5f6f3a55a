#include "CTAPopupController.h"

#include "casino/events/LaunchPopupEvent.h"

namespace Vorq::Casino {

void CTAPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                              Counted<IEventData> eventData) {
  PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  popup = popupComponent.As<PopupCTAComponent>();
  if (!popup) return LogIncompatibleComponentError();
  popup->CTAClickEvent.Add(this, &CTAPopupController::CTAClickHandler);
  SetUp(*popup);
}

void CTAPopupController::SetUp(PopupCTAComponent& shown) {
  if (const auto message = EventData().As<TriggerMessageEvent>()) shown.SetText("Message", message->Message(), true);
}

}  // namespace Vorq::Casino

#include "CTAPopupController.h"

#include "base/TakeValue.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/ICasinoModel.h"
#include "integration/INetworkManager.h"

namespace Vorq::Casino {

using Integration::TextOf;

// A function, because features register before main begins.
static auto& Contents() {
  static std::multimap<std::optional<PopupLayerComponentType>, CTAPopupController::Fill> contents;
  return contents;
}

void CTAPopupController::RegisterContent(std::optional<PopupLayerComponentType> type, Fill fill) {
  Contents().emplace(type, std::move(fill));
}

void CTAPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                              Counted<IEventData> eventData) {
  PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  popup = popupComponent.As<PopupCTAComponent>();
  if (!popup) return LogIncompatibleComponentError();
  popup->CTAClickEvent.Add(this, &CTAPopupController::CTAClickHandler);
  ICasinoModel::Instance()->ApplicationStateModel()->PurchaseFailedEvent.Add(
      this, &CTAPopupController::PurchaseFailedHandler);
  if (eventData) popup->SetData(eventData);
  SetUp(*popup);
}

void CTAPopupController::SetUp(PopupCTAComponent& shown) {
  if (const auto message = EventData().As<TriggerMessageEvent>()) shown.SetText("Message", message->Message(), true);
  const IEventData* const event = EventData() ? &*EventData() : nullptr;
  for (const auto& type : {std::optional<PopupLayerComponentType>(), std::optional(shown.PopupLayerComponentType())}) {
    const auto [first, last] = Contents().equal_range(type);
    for (auto content = first; content != last; ++content) content->second(shown, event);
  }
}

void CTAPopupController::CTAClickHandler(PopupCTAComponent& clicked) {
  const ProductData& product = clicked.ProductData();
  if (product.ProductId.empty()) {
    CTAClickEvent(clicked);
    return clicked.Hide();
  }
  // Diamonds fly to the button. Over another popup they come from where that one counts them.
  const auto overlay = IAnimationOverlayController::Instance();
  if (RootLevelPopup()) {
    overlay->RegisterUiAnimationPoint(UIAnimationPoint::DiamondBalancePopup, clicked.DiamondBalanceBounds());
  }
  overlay->RegisterUiAnimationPoint(UIAnimationPoint::DiamondPurchaseButton, clicked.CTAButtonBounds());
  Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product));
}

void CTAPopupController::CloseWithAnswer(const Integration::ServerRequest& request) {
  const std::string command = TextOf(request["command"]);
  if (!popup->RestUntilAnswered(command)) return;
  awaited = command;
  ICasinoModel::Instance()->NetworkDataReceivedEvent.AddUnique(this, &CTAPopupController::AnswerHandler);
  ICasinoModel::Instance()->NetworkDataErrorEvent.AddUnique(this, &CTAPopupController::RefusedHandler);
  Integration::INetworkManager::Send(request);
}

void CTAPopupController::AnswerHandler(const INetworkData& message) {
  const bool isAnswer = TextOf(message["command"]) == awaited && popup->ShownOrShowing();
  if (isAnswer) CTAPopupController::CTAClickHandler(*popup);
}

void CTAPopupController::RefusedHandler(const INetworkData& message) {
  if (TextOf(message["command"]) == awaited) popup->Hide();
}

// The popup closes when everything that the purchase has brought is shown. An offer of more diamonds over it means that
// nothing was bought. After a refusal the player may try again.
void CTAPopupController::HandleDialogClosed(DialogType dialogType) {
  PurchasePopupComponentController::HandleDialogClosed(dialogType);
  if (!EndsPurchase(dialogType) || !popup || std::exchange(diamondsWereRefused, false)) return;
  const auto child = CurrentChildEventPopupComponent();
  if (!child) return popup->Hide();
  hidePopupAfterAwardSequences = child->PopupLayerComponentType() == PopupLayerComponentType::AwardSequence;
}

void CTAPopupController::ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& shown) {
  PurchasePopupComponentController::ChildEventPopupQueueExhausted(shown);
  if (std::exchange(hidePopupAfterAwardSequences, false)) popup->Hide();
}

}  // namespace Vorq::Casino

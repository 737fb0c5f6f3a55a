#include "CasinoController.h"
#include "Routes.h"
#include "base/TakeValue.h"
#include "casino/popups/EventBundles.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/game/CasinoPresentationCompleteRequest.h"
#include "platform/Log.h"

// Presents what waits in the event queue, one after another, whenever nothing stands in the way.
namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;
using Integration::CabinetInterface::ICabinetManager;

bool CasinoController::IsSelfExcluded() const {
  const auto expiry = player->SelfExclusionExpirationTime();
  return expiry && (*expiry == -1 || casinoModel->ServerTime() < *expiry);
}

static bool AdvertPlays() {
  const auto adverts = IExternalServicesManager::Instance()->IntegratedAdsProxy();
  return adverts && adverts->IsPlaying();
}

bool CasinoController::CanPresentEvents() const {
  const IAnimationOverlayController::Types awards = {AnimationOverlayType::BingoBallAwardedStream,
                                                     AnimationOverlayType::BingoPowerUpBallAwardedStream,
                                                     AnimationOverlayType::PetPowerUpExtraBingoBalls};
  return !state->GameSuppressingPopups() && !state->SpinActive() && eventQueue->EventsQueued() &&
         !state->BlockingAnimationPlaying() && !carousel->TutorialActive() && !dialogController->DialogShown() &&
         !IsPopupShowing() && !casinoModel->WaitOnAnimation() && !AdvertPlays() &&
         !IAnimationOverlayController::Instance()->IsAnimationPlaying(awards);
}

void CasinoController::ExecuteEventQueue() {
  if (IsSelfExcluded()) {
    const DialogType shown = dialogController->CurrentDialog();
    const bool knows = shown == DialogType::SelfExclusionActive || shown == DialogType::ConfirmAccountDelete;
    if (!knows && !player->AccountDeleted()) dialogController->ShowDialog(DialogType::SelfExclusionActive);
    return;
  }
  if (!CanPresentEvents()) {
    const bool isCovered = dialogController->DialogShown() || AdvertPlays();
    if (IsPopupShowing() && !isCovered) popupController->HandleEventQueue();
    return;
  }
  if (LoadMissingBundles(*eventQueue->GetNextQueuedEvent(false))) return;
  popupController->HideGlobalLoadingAnimation();
  Present(eventQueue->GetNextQueuedEvent(true));
}

// True while something has to be loaded first. Its arrival brings the queue on.
bool CasinoController::LoadMissingBundles(const IEventData& event) {
  const std::vector<std::string> missing = EventBundles::Missing(event);
  if (missing.empty()) return false;
  popupController->ShowGlobalLoadingAnimation();
  DisableLobbyPanels();
  ICabinetManager::Instance()->DisableDash();
  const auto bundles = ICasinoAssetBundleManager::Instance();
  for (const std::string& bundle : missing) bundles->ImmediatelyLoadAssetBundle(bundle);
  return true;
}

void CasinoController::Present(const Counted<IEventData>& event) {
  for (const INetworkData& request : AcknowledgementsOf(*event)) SendServerRequestEvent(request);
  if (EventRoute<>::Follow(typeid(*event), *this, *event)) return;
  const auto view = event->IsPopup() ? event->AssetData() : std::nullopt;
  const auto popup = view ? popupController->CreatePopup(*view, event) : Ref<IPopupLayerComponent>();
  if (popup && popup->OpenAnalytic()) popup->OpenAnalytic()->parameters.Auto = true;
  if (popup) return popupController->Show();
  if (view) Platform::Log::Warning("There is no view for the event " + event->Type());
  GoOn();
}

void CasinoController::GoOn() {
  CasinoComesBack();
  if (eventQueue->EventsQueued()) {
    ExecuteEventQueue();
  } else {
    GiveBackControl();
  }
}

// Some wishes do not wait for their turn.
void CasinoController::EventQueueModelUpdateHandler() {
  if (eventQueue->CheckEventQueueForType("ForceCloseCurrentPopup")) {
    eventQueue->RemoveEventsOfType("ForceCloseCurrentPopup");
    return popupController->Hide();
  }
  const auto logins = eventQueue->GetQueuedEventsByType("InitiateLogin", true);
  if (const auto wish = logins.empty() ? nullptr : logins[0].As<InitiateLoginEvent>()) {
    login.Stop();
    login = StartRoutine(ExecuteLogin(wish->LoginType, wish->UpdatePermissions));
    return;
  }
  const auto checkouts = eventQueue->GetQueuedEventsByType("InitiatePurchaseCheckout", true);
  if (const auto wish = checkouts.empty() ? nullptr : checkouts[0].As<InitiatePurchaseCheckoutEvent>()) {
    return MakePurchase(wish->ProductData);
  }
  ExecuteEventQueue();
}

void CasinoController::NetworkDataReceivedHandler(const INetworkData& message) {
  if (Integration::TextOf(message["type"]) == "EVENT") ExecuteEventQueue();
  // A spin may be answered when its game has been left.
  const bool isLate =
      Scene() == ApplicationScene::Lobby && Integration::TextOf(message["command"]) == ServerCommands::GetSpinResult;
  if (isLate) UpdateCoinBalance(2);
}

// What cannot be loaded is passed over, so that the others get their turn.
void CasinoController::AssetBundleLoadedHandler(const std::string& assetBundleId, bool success) {
  if (!isInitialized) return;
  const auto next = success ? nullptr : eventQueue->GetNextQueuedEvent(false);
  if (next && EventBundles::Needs(*next, assetBundleId)) {
    // A game does without its slate.
    if (next.As<LaunchGameEvent>()) return Present(eventQueue->GetNextQueuedEvent(true));
    Platform::Log::Warning("Passing over the event " + next->Type() + ": its bundle could not be loaded");
    eventQueue->GetNextQueuedEvent(true);
    popupController->HideGlobalLoadingAnimation();
    if (!eventQueue->EventsQueued()) return GiveBackControl();
  }
  ExecuteEventQueue();
}

void CasinoController::CarouselTutorialCompleteHandler() {
  if (eventQueue->NextEventIsPopup()) {
    ExecuteEventQueue();
  } else {
    EnableLobbyPanels();
  }
  SendServerRequestEvent(Integration::PresentationCompleteCarouselTutorialRequest());
}

}  // namespace Vorq::Casino

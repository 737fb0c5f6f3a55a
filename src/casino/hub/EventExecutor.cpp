#include "CasinoController.h"
#include "Routes.h"
#include "base/TakeValue.h"
#include "casino/events/server/ServerEventData.h"
#include "casino/popups/EventBundles.h"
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

// On a slow line the pictures of an event take minutes. The player goes on meanwhile, and it comes with them.
class LateEvents final : public Component {
 public:
  static LateEvents& Of(SceneObject& hub) {
    const Ref<LateEvents> known = hub.Get<LateEvents>();
    return known ? *known : hub.Add<LateEvents>();
  }

  // Calls back when the player has waited long enough.
  void BeginWait(const Event<>& enough) {
    if (wait) return;
    waitIsOver = enough;
    wait = StartRoutine(LosePatience());
  }
  // True when there was one.
  bool EndWait() {
    const bool hasWaited(wait);
    wait.Stop();
    return hasWaited;
  }

  // A bundle has arrived, or cannot be had.
  void Queue(const std::string& bundle, bool success) {
    const auto queue = ICasinoModel::Instance()->EventQueueModel();
    for (const auto& event : queue->TakeLateEvents()) {
      if (!success && EventBundles::Needs(*event, bundle)) continue;
      if (!EventBundles::Missing(*event).empty()) {
        queue->PutOff(event);
      } else {
        const bool isWish = !event.As<ServerEventData>();  // however often the player has asked for it
        queue->AddClientEventToQueue(event, isWish);
      }
    }
  }

 private:
  Routine LosePatience() {
    co_await RealSeconds(10);
    wait = {};  // the next event may have to be waited for, too
    waitIsOver();
  }

  RoutineHandle wait;
  Event<> waitIsOver;
};

bool CasinoController::IsSelfExcluded() const {
  const auto expiry = player->SelfExclusionExpirationTime();
  return expiry && (*expiry == -1 || casinoModel->ServerTime() < *expiry);
}

static bool AdvertPlays() {
  const auto adverts = IIntegratedAdsProxy::Instance();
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

// Nothing but the casino keeps the player from spinning.
bool CasinoController::IsGameIdle() const {
  return Scene() == ApplicationScene::Game && !state->SpinActive() && !state->GameSuppressingPopups() &&
         !IsPopupShowing();
}

void CasinoController::ExecuteEventQueue() {
  if (IsSelfExcluded()) {
    const DialogType shown = dialogController->CurrentDialog();
    const bool knows = shown == DialogType::SelfExclusionActive || shown == DialogType::ConfirmAccountDelete;
    if (!knows && !player->AccountDeleted()) dialogController->ShowDialog(DialogType::SelfExclusionActive);
    return;
  }
  // What has been waited for is gone: the account that it was for, or an offer that has ended.
  if (!eventQueue->EventsQueued()) {
    const bool gameWaits = std::exchange(gameIsWaiting, false) && IsGameIdle();
    const bool wasLoading = LateEvents::Of(Owner()).EndWait();
    if (wasLoading) popupController->HideGlobalLoadingAnimation();
    if (gameWaits || wasLoading) return GiveBackControl();
  }
  if (!CanPresentEvents()) {
    // The game may go on to a bonus while pictures are loaded. They are shown after it.
    if (LateEvents::Of(Owner()).EndWait()) popupController->HideGlobalLoadingAnimation();
    const bool isCovered = dialogController->DialogShown() || AdvertPlays();
    if (IsPopupShowing() && !isCovered) popupController->HandleEventQueue();
    gameIsWaiting |= eventQueue->EventsQueued() && IsGameIdle();
    return;
  }
  if (LoadMissingBundles(*eventQueue->GetNextQueuedEvent(false))) return;
  LateEvents::Of(Owner()).EndWait();
  popupController->HideGlobalLoadingAnimation();
  gameIsWaiting = false;
  Present(eventQueue->GetNextQueuedEvent(true));
}

// True while something has to be loaded first. Its arrival brings the queue on.
bool CasinoController::LoadMissingBundles(const IEventData& event) {
  const std::vector<std::string> missing = EventBundles::Missing(event);
  if (missing.empty()) return false;
  popupController->ShowGlobalLoadingAnimation();
  DisableLobbyPanels();
  ICabinetManager::Instance()->DisableDash();
  const auto load = [](const std::vector<std::string>& bundles) {
    for (const std::string& bundle : bundles) {
      ICasinoAssetBundleManager::Instance()->ImmediatelyLoadAssetBundle(bundle);
    }
  };
  load(missing);
  // The player waits once, however much news there is.
  const auto goOn = [this, load] {
    while (const auto next = eventQueue->GetNextQueuedEvent(false)) {
      const std::vector<std::string> late = EventBundles::Missing(*next);
      if (late.empty()) break;
      load(late);
      eventQueue->GetNextQueuedEvent(true);
      if (next.As<LaunchGameEvent>()) return Present(next);  // a game does without its slate
      eventQueue->PutOff(next);
    }
    popupController->HideGlobalLoadingAnimation();
    GoOn();
  };
  LateEvents::Of(Owner()).BeginWait({this, goOn});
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
  if (Integration::TextOf(message["command"]) == ServerCommands::ClearPurchaseStoreId) DeliveredBeforeHandler();
  if (Integration::TextOf(message["type"]) == "EVENT") ExecuteEventQueue();
  // A spin may be answered when its game has been left.
  const bool isLate =
      Scene() == ApplicationScene::Lobby && Integration::TextOf(message["command"]) == ServerCommands::GetSpinResult;
  if (isLate) UpdateCoinBalance(2);
  if (message["data"]["player"] && !balanceNews) balanceNews = StartRoutine(ShowUnannouncedBalance());
}

// What cannot be loaded is passed over, so that the others get their turn.
void CasinoController::AssetBundleLoadedHandler(const std::string& assetBundleId, bool success) {
  if (!isInitialized) return;
  LateEvents::Of(Owner()).Queue(assetBundleId, success);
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
  GiveBackControl();
  SendServerRequestEvent(Integration::PresentationCompleteCarouselTutorialRequest());
}

}  // namespace Vorq::Casino

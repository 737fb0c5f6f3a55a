#include "CasinoController.h"
#include "Routes.h"
#include "base/TakeValue.h"
#include "base/commands/offers/Adverts.h"
#include "base/commands/offers/PiggyBank.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/players/Account.h"
#include "base/commands/players/Outreach.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "base/commands/rewards/Presents.h"
#include "casino/manager/ICasinoLoader.h"
#include "casino/popups/EventBundles.h"
#include "engine/input/PointerDispatcher.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/game/CasinoPresentationCompleteRequest.h"
#include "platform/Log.h"

// Presents what waits in the event queue, one after another, whenever nothing stands in the way.
namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;
using Integration::CabinetInterface::ICabinetManager;

// A game does without its slate. A link that came later would carry the player off from what he does by then.
static bool DoesWithoutPictures(const IEventData& event) {
  return dynamic_cast<const LaunchGameEvent*>(&event) || event.Type() == ServerCommands::DeeplinkIntoLocation;
}

// They only begin here. The server learns in another way what has come of them, or does not ask.
static bool IsAcknowledged(const IEventData& event) {
  using namespace ServerCommands;
  const std::string type = event.Type();
  return type != TriggerCarouselRoomsTutorial && type != DeeplinkIntoLocation && type != TriggerRateUsPopup;
}

static void Load(const std::vector<std::string>& bundles) {
  for (const std::string& bundle : bundles) {
    ICasinoAssetBundleManager::Instance()->ImmediatelyLoadAssetBundle(bundle);
  }
}

bool CasinoController::IsSelfExcluded() const {
  const auto expiry = player->SelfExclusionExpirationTime();
  return expiry && (*expiry == -1 || casinoModel->ServerTime() < *expiry);
}

// What the player was given or has paid for is shown for a moment only. Other news may open behind the loading screen.
static bool MustBeSeen(const IEventData& event) {
  const std::string type = event.Type();
  return type == ServerCommands::TriggerAwardSequencePresentationEvent || type == ServerCommands::PurchaseHourlyBonus ||
         type == ServerCommands::PurchasePiggyBank;
}

// Not what he has to answer, what he has watched a film for, or coins that he has yet to get.
static bool IsNews(const IEventData& event) {
  const std::string type = event.Type();
  const bool isAwaited = type == ServerCommands::TriggerPrivacyPopup || type == ServerCommands::IntegratedAdReward;
  return event.CameUnasked() && event.ShowInLobby() && event.TotalCoinsAwarded() == 0 && !isAwaited &&
         !MustBeSeen(event);
}

bool CasinoController::CanPresentEvents() const {
  const auto next = eventQueue->GetNextQueuedEvent(false);
  if (!next || WhoHasTheFloor() != FloorHolder::Nobody) return false;
  return !MustBeSeen(*next) || !ICasinoLoader::IsSeen();
}

void CasinoController::ExecuteEventQueue() {
  if (IsSelfExcluded()) {
    const DialogType shown = dialogController->CurrentDialog();
    const bool knows = shown == DialogType::SelfExclusionActive || shown == DialogType::ConfirmAccountDelete;
    if (!knows && !player->AccountDeleted()) dialogController->ShowDialog(DialogType::SelfExclusionActive);
    return;
  }
  if (!CanPresentEvents()) return HoldEventsBack();
  if (LoadMissingBundles(*eventQueue->GetNextQueuedEvent(false))) return;
  popupController->HideGlobalLoadingAnimation();
  playerIsWaiting = false;
  Present(eventQueue->GetNextQueuedEvent(true));
}

// Nothing waits, or something stands in its way. While pictures were loaded, the game may have gone on to a bonus.
void CasinoController::HoldEventsBack() {
  const bool wasLoading(patience);
  patience.Stop();
  if (wasLoading) popupController->HideGlobalLoadingAnimation();
  // What has been waited for is gone: the account that it was for, or an offer that has ended.
  if (!eventQueue->EventsQueued()) {
    const bool mayGoOn = IsGameIdle() || (Scene() == ApplicationScene::Lobby && !IsPopupShowing());
    const bool waitsOn = casinoModel->WaitOnAnimation() || IsCovered();  // whose end leads here again
    const bool playerWaits = !waitsOn && std::exchange(playerIsWaiting, false) && mayGoOn;
    if (playerWaits || wasLoading) return GiveBackControl();
  }
  if (IsPopupShowing() && !IsCovered()) popupController->HandleEventQueue();
  playerIsWaiting |= eventQueue->EventsQueued() && IsGameIdle();
}

// True while something has to be loaded first. Its arrival brings the queue on.
bool CasinoController::LoadMissingBundles(const IEventData& event) {
  const std::vector<std::string> missing = EventBundles::Missing(event);
  if (missing.empty()) return false;
  popupController->ShowGlobalLoadingAnimation();
  DisableLobbyPanels();
  tournamentPanel->PausePositionNotificationAnimation(true);
  ICabinetManager::Instance()->DisableDash();
  if (!patience) patience = StartRoutine(LosePatience());
  Load(missing);
  return true;
}

// On a slow line pictures take minutes. The player waits once, however much news there is, and goes on: it comes when
// its pictures are there.
Routine CasinoController::LosePatience() {
  co_await RealSeconds(10);
  patience = {};  // the next event may have to be waited for, too
  while (const auto next = eventQueue->GetNextQueuedEvent(false)) {
    const std::vector<std::string> missing = EventBundles::Missing(*next);
    if (missing.empty()) break;
    eventQueue->GetNextQueuedEvent(true);
    if (DoesWithoutPictures(*next)) co_return Present(next);
    eventQueue->PutOff(next);
    Load(missing);
  }
  popupController->HideGlobalLoadingAnimation();
  GoOn();
}

// A bundle has arrived, or cannot be had. By now the player reaches for a game or is in one, so news waits until he
// comes home again.
void CasinoController::QueueLateEvents(const std::string& bundle, bool success, bool comesHome) {
  for (const auto& event : eventQueue->TakeLateEvents()) {
    if (!success && EventBundles::Needs(*event, bundle)) continue;
    if ((IsNews(*event) && !comesHome) || !EventBundles::Missing(*event).empty()) {
      eventQueue->PutOff(event);
    } else {
      const bool isWish = !event->CameUnasked();  // however often the player has asked for it
      eventQueue->AddClientEventToQueue(event, isWish);
    }
  }
}

void CasinoController::Present(const Counted<IEventData>& event) {
  patience.Stop();
  if (IsAcknowledged(*event)) {
    for (const INetworkData& request : AcknowledgementsOf(*event)) SendServerRequestEvent(request);
  }
  bool hasRoute = false;
  const auto follow = [&] { hasRoute = EventRoute<>::Follow(typeid(*event), *this, *event); };
  if (!Guard(*this, "event", follow)) return GoOn();
  if (hasRoute) return;
  const auto view = event->IsPopup() ? event->AssetData() : std::nullopt;
  const auto popup = view ? popupController->CreatePopup(*view, event) : Ref<IPopupLayerComponent>();
  if (const auto award = popup.As<PopupCTAComponent>()) award->KeepCoinsUntilItCloses(event->TotalCoinsAwarded());
  if (popup && popup->OpenAnalytic()) popup->OpenAnalytic()->parameters.Auto = true;
  if (popup && event->CameUnasked())
    PointerDispatcher::Renew(popup.As<Component>());  // this tap was for what it covers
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
  // Nothing may open meanwhile: it would be closed in its place.
  if (!eventQueue->GetQueuedEventsByType("ForceCloseCurrentPopup", true).empty()) return popupController->Hide();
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
  QueueLateEvents(assetBundleId, success);
  const auto next = success ? nullptr : eventQueue->GetNextQueuedEvent(false);
  const bool isLost = next && EventBundles::Needs(*next, assetBundleId);
  // A link leads on when the player is done with what is open. Then its slate is tried once more.
  const bool canWait = isLost && DoesWithoutPictures(*next) && next->CameUnasked() && !CanPresentEvents();
  if (isLost && !canWait) {
    eventQueue->GetNextQueuedEvent(true);
    if (DoesWithoutPictures(*next)) return Present(next);
    Platform::Log::Warning("Passing over the event " + next->Type() + ": its bundle could not be loaded");
  }
  ExecuteEventQueue();
}

void CasinoController::CarouselTutorialCompleteHandler() {
  GiveBackControl();
  SendServerRequestEvent(Integration::PresentationCompleteCarouselTutorialRequest());
}

}  // namespace Vorq::Casino

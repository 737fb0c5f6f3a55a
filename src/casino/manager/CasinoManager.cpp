#include "CasinoManager.h"

#include "base/TakeValue.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/MobileHardwareInputManager.h"
#include "casino/model/TimeManager.h"
#include "foundation/audio/AudioManager.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "integration/progressives/IProgressiveManager.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using namespace Integration;
using namespace Integration::CabinetInterface;

static const Registered<CasinoManager> registeredCasinoManager;

void CasinoManager::RegisterController(ICasinoController& hub) {
  if (casinoController) return;
  casinoController = &hub;
  StartWhenComplete();
}

void CasinoManager::RegisterController(ICasinoLoader& screen) {
  if (loadingScreenController) return;
  loadingScreenController = &screen;
  screen.SetState(CasinoLoadingState::NetworkConnecting);
  StartWhenComplete();
}

void CasinoManager::StartWhenComplete() {
  if (!casinoController || !loadingScreenController || gameServer) return;
  Foundation::AudioManager::SetMasterVolume(Platform::Settings::GetFloat("appVolume", 1));
  World::Instance().MakePermanent<TimeManager>();
  World::Instance().MakePermanent<MobileHardwareInputManager>();
  ICasinoModel::Instance();
  INetworkManager::Instance()->Init();
  IAssetBundleManager::Instance();
  Listen();
  ProgressiveInterface::IProgressiveManager::Instance()->Init();
  startUp = &World::Instance().MakePermanent<CasinoStartUp>();
  startUp->CompletedEvent.Add(this, &CasinoManager::StartUpCompletedHandler);
  startUp->TerminatedEvent.Add(this, &CasinoManager::StartUpTerminatedHandler);
  startUp->Begin(loadingScreenController);
  cabinet->Init();
  services->Init();
}

void CasinoManager::Listen() {
  gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerMessageEvent.Add(this, &CasinoManager::NetworkDataReceivedHandler);
  gameServer->ServerErrorEvent.Add(this, &CasinoManager::NetworkErrorHandler);
  gameServer->ServerDisconnectedEvent.Add(this, &CasinoManager::NetworkDisconnectedHandler);

  cabinet = ICabinetManager::Instance();
  cabinet->StartSpinEvent.Add(this, &CasinoManager::CabinetStartSpinHandler);
  cabinet->WinRollupStartedEvent.Add(this, &CasinoManager::CabinetWinRollupStartedHandler);
  cabinet->WinRollupCompleteEvent.Add(this, &CasinoManager::CabinetWinRollupCompleteHandler);
  cabinet->GameControlledAutoPlayEvent.Add(this, &CasinoManager::CabinetGameControlledAutoPlayHandler);
  cabinet->EnablingControlEvent.Add(this, &CasinoManager::CabinetEnablingControlHandler);

  games = IGameLayer::Instance();
  games->AllPlayElementsFinished.Add(this, &CasinoManager::GameAllPlayElementsFinishedHandler);
  games->FinishedLoading.Add(this, &CasinoManager::GameLoadedHandler);
  games->ErrorLoading.Add(this, &CasinoManager::GameErrorLoadingHandler);
  games->FinishedUnloading.Add(this, &CasinoManager::GameFinishedUnloadingHandler);
  games->FinishedTransition.Add(this, &CasinoManager::GameFinishedTransitionHandler);

  services = IExternalServicesManager::Instance();
  services->FacebookLoginFailedEvent.Add(this, &CasinoManager::FacebookLoginFailedHandler);
  services->PurchaseNotProcessedEvent.Add(this, &CasinoManager::PurchaseNotProcessedHandler);
  services->AdFailedEvent.Add(this, &CasinoManager::AdFailedHandler);
}

void CasinoManager::ListenToController() {
  ICasinoController& hub = *casinoController;
  hub.CloseGameEvent.Add(this, &CasinoManager::CloseGameHandler);
  hub.FacebookConnectEvent.Add(this, &CasinoManager::FacebookConnectHandler);
  hub.FacebookLoginWithPermissionsEvent.Add(this, &CasinoManager::FacebookLoginWithPermissionsHandler);
  hub.FacebookLogoutEvent.Add(this, &CasinoManager::FacebookLogoutHandler);
  hub.FacebookRedeemGiftCardEvent.Add(this, &CasinoManager::FacebookRedeemGiftCardHandler);
  hub.RateAppEvent.Add(this, &CasinoManager::RateAppHandler);
  hub.PurchaseRequestEvent.Add(this, &CasinoManager::PurchaseRequestHandler);
  hub.SendServerRequestEvent.Add(this, &CasinoManager::SendServerRequestHandler);
  hub.UserInitiatedReconnectEvent.Add(this, &CasinoManager::UserInitiatedReconnectHandler);
  hub.PopupOpenedEvent.Add(this, &CasinoManager::PopupOpenedHandler);
  hub.PopupQueueFinishedEvent.Add(this, &CasinoManager::PopupQueueFinishedHandler);
  IAnimationOverlayController::Instance()->StreamAnimationCompleteEvent.Add(
      this, &CasinoManager::StreamAnimationCompleteHandler);
}

// What the games ask of the casino

std::string CasinoManager::CurrentRoomId() const { return ICasinoModel::Instance()->CarouselModel()->CurrentRoomId(); }

bool CasinoManager::PopupActive() const { return casinoController && casinoController->IsPopupShowing(); }

bool CasinoManager::PopupQueued() const { return ICasinoModel::Instance()->EventQueueModel()->PopupEventsQueued(); }

void CasinoManager::AllowPopups(bool allow, bool markSpinAsComplete) {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  state->SetGameSuppressingPopups(!allow);
  if (markSpinAsComplete) state->SetSpinActive(false);
  casinoController->ProcessEventQueue();  // what is still being loaded gives way to the game
  allow ? cabinet->EnablePopups() : cabinet->DisablePopups();
}

bool CasinoManager::UIOverlayingGameWindow() const {
  return casinoController && casinoController->IsUiOverlayingGameWindow();
}

void CasinoManager::ConfigureInterfaceForGameLocation(GameLocation gameLocation) {
  casinoController->ConfigureInterfaceForGameLocation(gameLocation);
}

void CasinoManager::EnableCasinoHud(bool enable, bool retainState) {
  if (retainState) ICasinoModel::Instance()->ApplicationStateModel()->SetGameDisabledCasinoHud(!enable);
  if (enable) {
    casinoController->EnableTopHud();
  } else {
    casinoController->DisableTopHud();
  }
  EnableWidgetInteraction(enable);
}

void CasinoManager::EnableWidgetInteraction(bool enable) {
  if (enable) {
    casinoController->EnableWidgetPanel();
  } else {
    casinoController->DisableWidgetPanel();
  }
}

void CasinoManager::PauseTournamentPanelUpdates(bool pause) { casinoController->PauseTournamentPanelUpdates(pause); }

// What the game holds back does not count up with the spin. What it hands over does, with the next win. There may be
// more of it than the spin has brought: whoever comes back into a bonus that is paid has its coins in his balance. They
// leave it while the game opens, also where a bonus lets nothing be counted there.
void CasinoManager::WithholdCoinsFromPlayerBalance(std::int64_t coins) {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  const std::int64_t toCount = state->CoinsFromActiveSpin() + state->CoinsWitheldByGame() - coins;
  state->SetCoinsFromActiveSpin(std::max<std::int64_t>(0, toCount));
  casinoController->WitholdCoinsFromPlayerBalance(coins);
  if (toCount >= 0 || games->GameHasControl()) return;
  const bool isFrozen = state->GameSuppressingCoinMeterRollups();
  casinoController->EnableCoinMeterRollup(true);
  casinoController->UpdateCoinBalance(0);
  casinoController->EnableCoinMeterRollup(!isFrozen);
}

void CasinoManager::EnableCoinMeterRollup(bool enable) { casinoController->EnableCoinMeterRollup(enable); }

bool CasinoManager::CoinStreamActive() const {
  return IAnimationOverlayController::Instance()->IsAnimationPlaying({AnimationOverlayType::CoinStream});
}

Ref<SceneObject> CasinoManager::ShowProgressiveIcon(ProgressivePanelType type) {
  return casinoController->ShowProgressiveIconForGameLayerAnimation(type);
}

void CasinoManager::ShowProgressivePanel(std::optional<ProgressivePanelType> type) {
  casinoController->ShowProgressivePanel(type);
}

// What the hub and the outside services want

void CasinoManager::CloseGameHandler() {
  cabinet->StopAutoPlay();
  cabinet->DisableDash();
  games->Unload();
  cabinet->HideCabinet();
  TakeBackFromGame();  // the lobby does not wait until it is gone
}

void CasinoManager::FacebookConnectHandler(bool updatePermissions) {
  services->FacebookLogin(updatePermissions, false);
}

void CasinoManager::FacebookLoginWithPermissionsHandler(const std::vector<std::string>& permissions) {
  services->FacebookLoginWithPermissions(permissions);
}

void CasinoManager::FacebookLogoutHandler() { services->FacebookLogout(); }

void CasinoManager::FacebookRedeemGiftCardHandler() { services->FacebookRedeemGiftCard(); }

void CasinoManager::RateAppHandler(int rating) { services->RateApp(rating); }

void CasinoManager::PurchaseRequestHandler(const std::string& productId, const std::string& storeId) {
  services->PurchaseProduct(productId, storeId);
}

void CasinoManager::SendServerRequestHandler(const INetworkData& request) { gameServer->CallServer(request); }

void CasinoManager::UserInitiatedReconnectHandler() { gameServer->Connect(); }

void CasinoManager::StreamAnimationCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point) {
  if (type != AnimationOverlayType::CoinStream) return;
  // Coins may fly elsewhere, too. A game that has seen some waits for all of them.
  if (point == UIAnimationPoint::TopHudCoinBalance || !CoinStreamActive()) CoinStreamEndPointReachedEvent();
}

void CasinoManager::FacebookLoginFailedHandler() {
  if (IsCasinoOpen()) casinoController->AccountLoginFailed();
}

void CasinoManager::PurchaseNotProcessedHandler(const std::string& productId, const std::string& error) {
  if (IsCasinoOpen()) casinoController->HandleTransactionFailure(productId, error);
}

void CasinoManager::AdFailedHandler() {
  if (IsCasinoOpen()) casinoController->HandleAdFail();
}

}  // namespace Vorq::Casino

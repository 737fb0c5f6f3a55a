#include "CasinoController.h"

#include "Routes.h"
#include "casino/lobby/CarouselController.h"
#include "casino/lobby/ICarouselModel.h"
#include "casino/manager/CasinoManager.h"
#include "casino/model/MobileHardwareInputManager.h"
#include "casino/services/IExternalServicesManager.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/games/IAvailableGames.h"
#include "network/analytics/AnalyticsManager.h"
#include "platform/LowerCase.h"
#include "platform/device/Device.h"

// Start and login, and who is listened to.
namespace Vorq::Casino {

static const Registered<CasinoController> registeredCasinoController;

void CasinoController::OnStarted() {
  Platform::Device::KeepAwake(true);
  gameMusic = &Owner().Add<GameMusic>();
  gameMusic->casinoMusic = audioGameMusic;
  CasinoManager::Instance().RegisterController(*this);
}

void CasinoController::Init() {
  if (isInitialized) return;
  casinoModel = ICasinoModel::Instance();
  state = casinoModel->ApplicationStateModel();
  player = casinoModel->PlayerModel();
  eventQueue = casinoModel->EventQueueModel();
  ListenToModels();
  CreateControllers();
  for (const auto open : Opening::All()) Guard(*this, "Opening", [&] { open(*this); });
  UserLoggedInHandler();
  isInitialized = true;
}

void CasinoController::ListenToModels() {
  Integration::ICasinoAssetBundleManager::Instance()->ImmediateAssetBundleLoadCompleteEvent.Add(
      this, &CasinoController::AssetBundleLoadedHandler);
  const auto overlay = IAnimationOverlayController::Instance();
  overlay->StreamAnimationExhaustedEvent.Add(this, &CasinoController::StreamAnimationExhaustedHandler);
  overlay->StreamAnimationCompleteEvent.Add(this, &CasinoController::StreamAnimationCompleteHandler);
  casinoModel->NetworkDataErrorEvent.Add(this, &CasinoController::NetworkDataErrorHandler);
  casinoModel->NetworkDataReceivedEvent.Add(this, &CasinoController::NetworkDataReceivedHandler);

  state->SetAnimationOverlayControllerReference(overlay);
  state->ConcurrencyErrorEvent.Add(this, &CasinoController::ConcurrencyErrorHandler);
  state->ForcedToLobbyEvent.Add(this, &CasinoController::ForcedToLobbyHandler);
  state->IdleErrorEvent.Add(this, &CasinoController::IdleErrorHandler);
  state->PurchaseFailedEvent.Add(this, &CasinoController::PurchaseFailedHandler);
  state->PurchaseSuccessEvent.Add(this, &CasinoController::PurchaseSuccessHandler);
  state->ReturnToLobbyEvent.Add(this, &CasinoController::ReturnToLobbyHandler);
  eventQueue->DataUpdateEvent.Add(this, &CasinoController::EventQueueModelUpdateHandler);
  IExternalServicesManager::Instance()->AutoLoginAttemptedEvent.Add(this, &CasinoController::AutoLoginAttemptedHandler);
  player->ShowDialogEvent.Add(this, &CasinoController::ShowDialogHandler);
  player->UserAuthenticatedEvent.Add(this, &CasinoController::UserAuthenticatedHandler);
  player->UserLoggedInEvent.Add(this, &CasinoController::UserLoggedInHandler);
  MobileHardwareInputManager::AndroidBackButtonPressEvent.Add(this, &CasinoController::AndroidBackButtonPressHandler);
}

void CasinoController::CreateControllers() {
  carousel = ICarouselController::Instance();
  carousel->CarouselItemSelectEvent.Add(this, &CasinoController::CarouselItemSelectHandler);
  carousel->CarouselItemWatchAdEvent.Add(this, &CasinoController::CarouselItemWatchAdHandler);
  carousel->ChangeRoomEvent.Add(this, &CasinoController::CarouselChangeRoomHandler);
  carousel->TutorialCompleteEvent.Add(this, &CasinoController::CarouselTutorialCompleteHandler);
  carousel->DisableInteraction();
  carousel->SetActive(true);

  widgetPanel = ICasinoWidgetController::Instance();
  widgetPanel->CasinoWidgetClickEvent.Add(this, &CasinoController::CasinoWidgetButtonClickHandler);
  widgetPanel->DisableInteraction();

  dialogController = IDialogController::Instance();
  dialogController->DialogHidingEvent.Add(this, &CasinoController::DialogHidingHandler);
  dialogController->DialogHiddenEvent.Add(this, &CasinoController::DialogHiddenHandler);
  state->SetDialogControllerReference(dialogController);

  footer = IFooterController::Instance();
  footer->CasinoWidgetClickEvent.Add(this, &CasinoController::CasinoWidgetButtonClickHandler);
  footer->DisableInteraction();

  popupController = Make<PopupController>();
  popupController->PopupMusicStateChangedEvent.Add(this, &CasinoController::PopupMusicStateChangedHandler);
  popupController->PopupShowingEvent.Add(this, &CasinoController::PopupShowingHandler);
  popupController->PopupHidingEvent.Add(this, &CasinoController::PopupHidingHandler);
  popupController->PopupHiddenEvent.Add(this, &CasinoController::PopupHiddenHandler);
  popupController->PopupCTAClickEvent.Add(this, &CasinoController::PopupCTAClickHandler);

  toasts = IToastController::Instance();
  toasts->ToastClickEvent.Add(this, &CasinoController::ToastClickHandler);
  toasts->ToastShownEvent.Add(this, &CasinoController::ToastShownHandler);
  toasts->PauseQueue(false);
  toasts->SetCustomBoundsForVerticalToasts(carousel->CarouselItemBounds());

  topHud = ITopHudController::Instance();
  topHud->ReturnToLobbyEvent.Add(this, &CasinoController::TopHudReturnToLobbyHandler);
  topHud->DisableInteraction();

  tournamentPanel = ITournamentPanelController::Instance();
  tournamentPanel->DisableInteraction();
}

void CasinoController::ShowPlayer(float duration) {
  topHud->SetBalance(casinoModel->GetVisibleCoinBalance(), duration);
  topHud->SetDiamondBalance(player->DiamondBalance());
  topHud->SetLevel(player->Level());
  topHud->SetLevelProgress(player->LevelProgress(), 0.5f);
}

// The connection stands again.
void CasinoController::UserAuthenticatedHandler() {
  popupController->HideGlobalLoadingAnimation();
  isConnecting = isSigningInAgain = false;
  HideDialog(DialogType::Reconnecting);
  if (purchaseDialog != DialogType::None) {
    purchase.Stop();
    purchase = StartRoutine(AwaitPurchaseAgain());
  }
  if (!state->SpinActive()) ShowPlayer(0);  // else the balance tells what has been won before the reels do
}

void CasinoController::UserLoggedInHandler() {
  HideLoginComponents();
  topHud->SetActive(true);
  ShowPlayer(Scene() == ApplicationScene::Game ? 2.0f : 0.0f);
  if (Scene() == ApplicationScene::Game) return UnloadGameAndLaunchLobby();
  if (isInitialized && Scene() == ApplicationScene::Lobby) return ExecuteEventQueue();
  topHud->DisableButton({TopHudButtonType::Home});
  topHud->SetLobbyState();
  topHud->Show();
  footer->Show();
  widgetPanel->Show();
  state->SetCurrentScene(ApplicationScene::Lobby);
  Integration::AnalyticsManager::SendLobbyLoadedEvent();
}

void CasinoController::HideLoginComponents() {
  if (popupController->CurrentPopupType() != PopupLayerComponentType::AccountManagementScreen) popupController->Hide();
  isConnecting = isSigningInAgain = false;
  purchaseDialog = DialogType::None;
  HideDialog(DialogType::LoggingIn);
  HideDialog(DialogType::LoginFailure);  // he has only taken his time there
  HideDialog(DialogType::Reconnecting);
}

// The game is still that of the other account, and what the server tells next is for the lobby.
void CasinoController::ShowDialogHandler(const std::string& dialog) {
  HideLoginComponents();
  if (Scene() == ApplicationScene::Game) {
    CloseGameEvent();
    ShowLobby();
  }
  if (dialog == "accountMerge") ShowDialog(DialogType::AccountMerge);
  if (dialog == "accountSwitch") ShowDialog(DialogType::AccountSwitchAlert);
}

void CasinoController::AccountLoginFailed() {
  HideDialog(DialogType::LoggingIn);
  const auto network = IExternalServicesManager::Instance()->FacebookProxy();
  if (network && !network->LoginError().empty()) ShowDialog(DialogType::LoginFailure);
  if (eventQueue->EventsQueued()) ExecuteEventQueue();
}

Routine CasinoController::ExecuteLogin(LoginType loginType, bool updatePermissions) {
  const bool hasOther = (loginType == LoginType::Facebook && player->AppleConnected()) ||
                        (loginType == LoginType::Apple && IExternalServicesManager::Instance()->FacebookLoggedIn());
  if (hasOther) {
    dialogController->ShowDialog(DialogType::OnlyOneAccount);
    co_return;
  }
  // Whoever gives up is back among his gifts.
  if (popupController->CurrentPopupType() != PopupLayerComponentType::Gifting) popupController->Hide();
  ShowDialog(DialogType::LoggingIn);
  co_await Until([this] { return dialogController->IsDialogOfTypeShown(DialogType::LoggingIn); });
  if (loginType == LoginType::Facebook) FacebookConnectEvent(updatePermissions);
}

// What the server has published damaged, it mends for those who start the app again.
void CasinoController::TransitionFromLoadingScreenToCasino() {
  const bool hasGames = !Integration::IAvailableGames::Instance()->AllGames().empty();
  if (!carousel->HasRooms() || !hasGames) return ShowDialog(DialogType::ErrorAssetLoad);
  const bool inLobby = Scene() == ApplicationScene::Lobby;
  if (!IsPopupShowing() && inLobby) carousel->SetCarouselMusicVolume(1, 0.3f, true);
  ExecuteEventQueue();
  if (IsPopupShowing() || eventQueue->NextEventIsPopup() || carousel->TutorialActive()) return;
  EnableLobbyPanels();
  toasts->ResumeQueue(false);
}

void CasinoController::EnableLobbyPanels() {
  carousel->EnableInteraction();
  EnableSides();
  footer->EnableInteraction();
  topHud->EnableInteraction();
}

void CasinoController::DisableLobbyPanels() {
  carousel->DisableInteraction();
  DisableSides();
  footer->DisableInteraction();
  topHud->DisableInteraction();
}

// By the game's wish, or because something lies over the casino or is about to.
static bool IsBlocked() {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  return state->GameDisabledCasinoHud() || state->DialogShowing() || CasinoManager::Instance().PopupActive() ||
         PopupController::AnotherPopupFollows();
}

void CasinoController::EnableTopHud() {
  if (!IsBlocked()) topHud->EnableInteraction();
}

void CasinoController::EnableWidgetPanel() {
  if (!IsBlocked()) EnableSides();
}

void CasinoController::EnableSides() {
  widgetPanel->EnableInteraction();
  tournamentPanel->EnableInteraction();
}

void CasinoController::DisableSides() {
  widgetPanel->DisableInteraction();
  tournamentPanel->DisableInteraction();
}

// On these devices the key is hit by accident all the time. In the lobby it does nothing there.
static bool BackKeyCountsInLobby() {
  const std::string model = Platform::LowerCase(Platform::Device::About().model);
  return model.find("motorola") == std::string::npos && model.find("xiaomi") == std::string::npos;
}

// The back key closes what is in front. When there is nothing, it asks whether to leave.
void CasinoController::AndroidBackButtonPressHandler() {
  const ApplicationScene scene = Scene();
  if (scene == ApplicationScene::Login || (scene == ApplicationScene::Lobby && !BackKeyCountsInLobby())) return;
  if (dialogController->DialogShown()) return dialogController->HandleBackKey();
  if (IsPopupShowing()) return popupController->HandleBackKey();
  if (carousel->TutorialActive()) return carousel.As<CarouselController>()->SkipCarouselTutorial();
  bool hasClosed = topHud->CloseMenu();
  if (!hasClosed) CloseMenuEvent(hasClosed);
  if (hasClosed) return;
  const bool inGame = Scene() == ApplicationScene::Game;
  if (inGame && !Integration::IGameLayer::Instance()->AllowGameExit()) return;
  ShowDialog(inGame ? DialogType::ReturnToLobbyPrompt : DialogType::CloseApplicationPrompt);
}

}  // namespace Vorq::Casino

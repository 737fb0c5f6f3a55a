#pragma once

#include "CasinoHub.h"
#include "GameMusic.h"
#include "casino/events/ClientEvents.h"
#include "casino/hud/ITopHudController.h"
#include "casino/lobby/ICarouselController.h"
#include "casino/model/IDialogController.h"
#include "casino/model/ITournamentPanelController.h"
#include "casino/popups/PopupCTAComponent.h"
#include "casino/popups/PopupController.h"
#include "casino/toasts/IToastController.h"
#include "casino/widgets/IWidgetControllers.h"

namespace Vorq::Casino {

// The casino hub: it owns the screens around the games and decides what may happen when. Each of its concerns has a
// file of its own beside this one.
class CasinoController : public CasinoHub {
 public:
  void Describe(Fields& fields) override { fields(NAMED(audioGameMusic)); }

  // CasinoController.cpp: start, login, the way between lobby and game

  void Init() override;
  bool IsInitialized() const override { return isInitialized; }
  void TransitionFromLoadingScreenToCasino() override;
  void AccountLoginFailed() override;
  void EnableTopHud() override;
  void DisableTopHud() override { topHud->DisableInteraction(); }
  void EnableWidgetPanel() override;
  void DisableWidgetPanel() override { DisableSides(); }
  void ConfigureInterfaceForGameLocation(Integration::GameLocation location) override {
    widgetPanel->ConfigureForGameLocation(location);
  }
  bool IsUiOverlayingGameWindow() const override { return widgetPanel->CurrentPanelInExpandedState(); }
  void PauseTournamentPanelUpdates(bool pause) override { tournamentPanel->SuppressLeaderboardUpdates(pause); }
  void ShowProgressivePanel(std::optional<Integration::ProgressivePanelType> type) override {
    widgetPanel->ShowProgressivePanel(type);
  }
  Ref<SceneObject> ShowProgressiveIconForGameLayerAnimation(Integration::ProgressivePanelType type) override {
    return widgetPanel->ShowProgressiveIconForGameLayerAnimation(type);
  }
  void HandleAdFail() override { ShowDialog(DialogType::IntegratedAdFail); }

  // EventExecutor.cpp: presenting what waits in the event queue

  void ProcessEventQueue() override { ExecuteEventQueue(); }
  bool IsPopupShowing() const override { return popupController && popupController->PopupActive(); }

  // SpinGate.cpp: whether the player may spin, and the coins on their way

  bool CheckSpinCanBePerformed(std::int64_t spinWager, bool freeGames) override;
  void SpinSequenceStarted(std::int64_t spinWager, bool freeGames) override;
  void SpinSequenceComplete(bool enableInterface) override;
  void ProcessSpinAwards() override;
  void QueueWinMeterCoinStreamAnimation(float duration, std::int64_t coinsRollingUp) override;
  void UpdateCoinBalance(float duration) override;
  void UpdateExperience() override;
  void EnableCoinMeterRollup(bool enable) override;
  void WitholdCoinsFromPlayerBalance(std::int64_t coins) override;

  // GameLaunch.cpp: opening a game and coming back

  void GameLoaded(const std::string& gameId) override;
  void GameUnloaded(const std::string& gameId) override;
  void HandleGameLoadError(const std::string& gameId) override;
  bool GameTransitionComplete() override;

  // ConnectionErrors.cpp
  void ShowConnectingDialog() override;
  // Purchases.cpp
  void HandleTransactionFailure(const std::string& productId, const std::string& error) override;

  // What the features ask for

  void LaunchGame(const std::string& gameId, bool renderGlobalLoadingSpinner = false,
                  ITournamentModel::Type tournament = {}) override;
  void MakePurchase(const ProductData& product) override;
  void GoToRoom(CarouselRoomType room) override;
  std::optional<PopupLayerComponentType> CurrentPopupType() const override {
    return popupController->CurrentPopupType();
  }
  void ChangePopup(FullScreenTransitionType transition) override {
    popupController->HideCurrentPopupLayerComponentWithFullscreenTransition(transition);
  }
  void ShowDialog(DialogType dialogType, bool autoHide = false, const std::string& displayMessage = {}) override;
  void GoOn() override;

 protected:
  void OnStarted() override;
  void Update() override;

 private:
  // CasinoController.cpp
  void ListenToModels();
  void CreateControllers();
  void ShowPlayer(float duration);
  void UserAuthenticatedHandler();
  void UserLoggedInHandler();
  void ShowDialogHandler(const std::string& dialog);
  void HideLoginComponents();
  Routine ExecuteLogin(LoginType loginType, bool updatePermissions);
  void AndroidBackButtonPressHandler();
  // The panels that a popup or dialog keeps the player from touching.
  void EnableLobbyPanels();
  void DisableLobbyPanels();
  // The columns on both sides of a game.
  void EnableSides();
  void DisableSides();

  // EventExecutor.cpp
  void ExecuteEventQueue();
  bool IsSelfExcluded() const;
  bool CanPresentEvents() const;
  void HoldEventsBack();
  bool LoadMissingBundles(const IEventData& event);
  Routine LosePatience();
  void QueueLateEvents(const std::string& bundle, bool success, bool comesHome = false);
  void Present(const Counted<IEventData>& event);
  void EventQueueModelUpdateHandler();
  void NetworkDataReceivedHandler(const INetworkData& message);
  void AssetBundleLoadedHandler(const std::string& assetBundleId, bool success);
  void CarouselTutorialCompleteHandler();

  // Floor.cpp

  // Whatever needs the stage for itself has its name here, and WhoHasTheFloor says when.
  enum class FloorHolder { Nobody, DialogOrAdvert, Popup, Tutorial, Menu, Game, Spin, Toast, Animation, FlyingBalls };
  FloorHolder WhoHasTheFloor() const;
  bool IsCovered() const;  // by a dialog or an advert, as popups may be, too
  bool IsGameIdle() const;
  Routine ReportLongShow();

  // SpinGate.cpp
  void HandleCrashOutSequence();
  Routine BringMusicBack();
  Routine ShowUnannouncedBalance();
  void StreamAnimationExhaustedHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void StreamAnimationCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);

  // PopupRouting.cpp
  void PopupMusicStateChangedHandler(bool musicPlaying);
  void PopupShowingHandler(IPopupLayerComponent& popup);
  void PopupCTAClickHandler(PopupCTAComponent& popup);
  void PopupHidingHandler(IPopupLayerComponent& popup);
  void PopupHiddenHandler(IPopupLayerComponent&) { GiveBackControl(); }
  void CasinoComesBack();
  void GiveBackControl();

  // DialogRouting.cpp
  void HideDialog(DialogType dialogType) { dialogController->HideDialog(dialogType); }
  void DialogHidingHandler(DialogType type, IDialogController::Answer answer);
  void DialogHiddenHandler(DialogType type, IDialogController::Answer answer);
  Routine OpenLastGameAgain();
  Routine RedeemGiftCard();

  // ConnectionErrors.cpp
  void ConcurrencyErrorHandler() { EndSession(DialogType::ErrorConcurrency); }
  void IdleErrorHandler() { EndSession(DialogType::ErrorConnectionTimeout); }
  void ForcedToLobbyHandler() { EndSession(DialogType::None); }
  void EndSession(DialogType dialog);
  Routine LeaveWhenLoaded();
  bool IsSessionOver() const;
  void SignInAgain();
  void AutoLoginAttemptedHandler(bool autoLoggedIn);
  void LoginRefusedHandler(const std::string& command);
  void NetworkDataErrorHandler(const INetworkData& message);

  // GameLaunch.cpp
  bool ShowLoadingSlate(const std::string& gameId);
  void GameLodingPopupSequenceComplete();
  void ChooseRoomOf(const std::string& gameId);
  Routine LoadGame(std::string gameId, ITournamentModel::Type tournament);
  void UnloadGameAndLaunchLobby();
  void ShowLobby();
  void ReturnToLobbyHandler() { UnloadGameAndLaunchLobby(); }

  // LobbyRouting.cpp
  void CarouselItemSelectHandler(const Counted<CarouselItemData>& item);
  void CarouselItemWatchAdHandler(const std::string& gameId, AdType adType);
  void CarouselChangeRoomHandler(CarouselRoomType room);
  void ToastClickHandler(const ToastData& toast);
  void ToastShownHandler(const ToastData& toast);
  void TopHudReturnToLobbyHandler();
  void CasinoWidgetButtonClickHandler(WidgetType type);

  // Purchases.cpp
  Routine ExecutePurchase(ProductData product);
  Routine AwaitPurchaseAgain();
  bool IsPaymentAwaited() const;
  void DeliveredBeforeHandler();
  void PurchaseSuccessHandler(ProductCurrencyType currency);
  void PurchaseFailedHandler(ProductCurrencyType currency);

  ApplicationScene Scene() const { return state->CurrentScene(); }

  Ref<AudioClip> audioGameMusic;  // without any, games are silent that bring none
  Ref<GameMusic> gameMusic;

  Ref<ICasinoModel> casinoModel;
  Ref<IApplicationStateModel> state;
  Ref<IPlayerModel> player;
  Ref<IEventQueueModel> eventQueue;

  Owned<PopupController> popupController;
  Ref<IDialogController> dialogController;
  Ref<ICarouselController> carousel;
  Ref<ITopHudController> topHud;
  Ref<IFooterController> footer;
  Ref<ICasinoWidgetController> widgetPanel;
  Ref<ITournamentPanelController> tournamentPanel;
  Ref<IToastController> toasts;

  RoutineHandle login, purchase, launch, music, balanceNews;
  RoutineHandle patience;  // the player's, while pictures of what waits in the event queue are loaded
  FloorHolder floorHolder = FloorHolder::Nobody;
  RoutineHandle longShow;
  bool isInitialized = false;
  bool isConnecting = false;  // the line has dropped, and the server does not know yet that the player is back
  bool isSigningInAgain = false;
  DialogType purchaseDialog = DialogType::None;  // of what the player has bought, until the server has answered
  bool isPresent = false;                        // what is bought so costs no diamonds
  bool isLatePayment = false;                    // the thanks are for a purchase of an earlier visit
  bool freeGameWaitsForAwards = false;
  bool isInBackground = false;   // behind a popup, or between two
  bool playerIsWaiting = false;  // for the casino, which waits itself: for a toast, a dialog, an animation
};

}  // namespace Vorq::Casino

#pragma once

#include "CasinoStartUp.h"
#include "ICasinoController.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/services/IExternalServicesManager.h"
#include "integration/IServerProxy.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

// Starts the casino and then stands between its parts: the server's messages go through it to the models, a press on
// the cabinet's spin button to the game and the server, and a game's wishes to the casino's screens.
class CasinoManager : public Component, public virtual Integration::ICasinoManager {
 public:
  static CasinoManager& Instance() { return *ICasinoManager::Instance().As<CasinoManager>(); }

  // The casino hub and the loading screen announce themselves. With both there the app starts.
  void RegisterController(ICasinoController& hub);
  void RegisterController(ICasinoLoader& screen);

  std::string CurrentRoomId() const override;
  bool PopupActive() const override;
  bool PopupQueued() const override;
  void AllowPopups(bool allow, bool markSpinAsComplete) override;
  bool UIOverlayingGameWindow() const override;
  void ConfigureInterfaceForGameLocation(Integration::GameLocation gameLocation) override;
  void EnableCasinoHud(bool enable, bool retainState) override;
  void EnableWidgetInteraction(bool enable) override;
  void PauseTournamentPanelUpdates(bool pause) override;
  void WithholdCoinsFromPlayerBalance(std::int64_t coins) override;
  void EnableCoinMeterRollup(bool enable) override;
  bool CoinStreamActive() const override;
  Ref<SceneObject> ShowProgressiveIcon(Integration::ProgressivePanelType type) override;
  void ShowProgressivePanel(std::optional<Integration::ProgressivePanelType> type) override;

 private:
  void StartWhenComplete();
  void Listen();
  void ListenToController();

  // The server
  void NetworkDataReceivedHandler(const INetworkData& message);
  void NetworkErrorHandler(const INetworkData& message);
  void NetworkDisconnectedHandler();
  void HandOn(const INetworkData& message);
  void PreloadAssets(const INetworkData& message);
  void PreloadFinishedHandler(const std::string& groupName, bool success);
  Routine PreloadAgain(std::string groupName);
  Routine HaveEnoughOfWaiting();
  void ReleaseHeldMessages();

  // The end of the start-up
  void StartUpCompletedHandler();
  void HandOverDashFonts() const;
  void StartUpTerminatedHandler(const INetworkData& message);
  void LeaveLoadingScreen();
  void LoadingScreenHiddenHandler();

  // A spin
  void CabinetStartSpinHandler();
  void StartSpin(const Integration::CabinetInterface::DashConfiguration& bet);
  void RefuseSpin(const Integration::CabinetInterface::DashConfiguration& bet);
  void CabinetWinRollupStartedHandler(float duration);
  void CabinetWinRollupCompleteHandler(bool stoppedEarly);
  void CabinetGameControlledAutoPlayHandler(bool enable) {
    if (!enable) GiveCasinoBack();
  }
  void CabinetEnablingControlHandler(Integration::CabinetInterface::DashButtonType) { GiveCasinoBack(); }
  void GiveCasinoBack();
  bool HeadingIntoBonus() const;
  // No spin follows by itself, and he is not in a feature.
  bool IsPlayerFree() const;

  // A game
  void GameAllPlayElementsFinishedHandler();
  void GameLoadedHandler(const std::string& gameId);
  void GameErrorLoadingHandler(const std::string& gameId);
  void GameFinishedUnloadingHandler(const std::string& gameId);
  void GameFinishedTransitionHandler(const std::string& scene);
  // Whatever a feature or a game has wanted of the casino ends with it, also when nobody says so.
  void TakeBackFromFeature();
  void TakeBackFromGame();

  // The casino hub and the outside services
  void CloseGameHandler();
  void FacebookConnectHandler(bool updatePermissions);
  void FacebookLoginWithPermissionsHandler(const std::vector<std::string>& permissions);
  void FacebookLogoutHandler();
  void FacebookRedeemGiftCardHandler();
  void RateAppHandler(int rating);
  void PurchaseRequestHandler(const std::string& productId, const std::string& storeId);
  void SendServerRequestHandler(const INetworkData& request);
  void UserInitiatedReconnectHandler();
  void PopupOpenedHandler() { PopupOpenedEvent(); }
  void PopupQueueFinishedHandler() { PopupQueueFinishedEvent(); }
  void StreamAnimationCompleteHandler(AnimationOverlayType type, std::optional<UIAnimationPoint> point);
  void FacebookLoginFailedHandler();
  void PurchaseNotProcessedHandler(const std::string& productId, const std::string& error);
  void AdFailedHandler();

  bool IsCasinoOpen() const { return casinoController && casinoController->IsInitialized(); }

  Ref<ICasinoController> casinoController;
  Ref<ICasinoLoader> loadingScreenController;
  Ref<CasinoStartUp> startUp;
  Ref<Integration::IServerProxy> gameServer;
  Ref<Integration::CabinetInterface::ICabinetManager> cabinet;
  Ref<Integration::IGameLayer> games;
  Ref<IExternalServicesManager> services;

  // While the server has the app load something first, its messages wait.
  std::map<std::string, std::vector<std::string>> openPreloads;  // group and bundles
  std::vector<INetworkData> heldMessages;
  RoutineHandle patience;
};

}  // namespace Vorq::Casino

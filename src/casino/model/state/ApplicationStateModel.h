#pragma once

#include "IApplicationStateModel.h"
#include "casino/model/CoinTicket.h"
#include "casino/model/DataUpdateModel.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

class ApplicationStateModel : public DataUpdateModel, public virtual IApplicationStateModel {
 public:
  void UpdateData(const INetworkData& message) override;

  ApplicationScene CurrentScene() const override { return currentScene; }
  void SetCurrentScene(ApplicationScene scene) override;
  std::string CurrentGameId() const override;
  std::string PreviousGameId() const override { return previousGameId; }
  MachineState CurrentGameState() const override { return currentGameState; }
  std::string CurrentGameCasinoTriggeredProgressive() const override { return casinoTriggeredProgressive; }
  bool SpinActive() const override { return taken.spinActive; }
  void SetSpinActive(bool active) override { taken.spinActive = active; }
  std::int64_t CoinsFromActiveSpin() const override { return taken.win.Coins(); }
  void SetCoinsFromActiveSpin(std::int64_t coins) override { taken.win = coins; }
  std::int64_t CoinsFromOutboundWager() const override { return taken.wager.Coins(); }
  void SetCoinsFromOutboundWager(std::int64_t coins) override { taken.wager = coins; }
  std::int64_t CoinsWitheldByGame() const override { return taken.withheld.Coins(); }
  void SetCoinsWitheldByGame(std::int64_t coins) override { taken.withheld = coins; }
  std::int64_t CoinsFromActiveAnimationOverlays() const override;
  bool GameSuppressingPopups() const override { return taken.popups; }
  void SetGameSuppressingPopups(bool suppressing) override { taken.popups = suppressing; }
  bool GameSuppressingCoinMeterRollups() const override { return taken.coinMeterRollups; }
  void SetGameSuppressingCoinMeterRollups(bool suppressing) override { taken.coinMeterRollups = suppressing; }
  bool GameDisabledCasinoHud() const override { return taken.casinoHud; }
  void SetGameDisabledCasinoHud(bool disabled) override { taken.casinoHud = disabled; }
  void TakeBackFromGame() override { taken = {}; }
  bool DialogShowing() const override;
  bool BlockingAnimationPlaying() const override { return blockingAnimationPlaying; }
  void SetBlockingAnimationPlayingFlag(bool playing) override;
  void SetAnimationOverlayControllerReference(Ref<IAnimationOverlayController> controller) override {
    animationOverlayController = controller;
  }
  void SetDialogControllerReference(Ref<IDialogController> controller) override { dialogController = controller; }
  void SendReturnToLobbyNetworkRequest() override;
  bool ReturnToLobbyRequestOutbound() const override { return returnToLobbyRequestOutbound; }

 protected:
  void OnCreated() override;

 private:
  void TakeMachineInfo(const INetworkData& data);
  void TakeSpinResult(const INetworkData& data);
  Routine AskToLeave();
  void LeaveGame();
  void ForgetGame();
  void LevelUp();
  void PurchaseAnswered(const INetworkData& message, bool success);
  void TellLogger() const;

  void GameFinishedTransitionHandler(const std::string& scene);
  void GameFinishedUnloadingHandler(const std::string& gameId);
  void LowMemoryHandler();
  Routine ReportLowMemory();

  ApplicationScene currentScene = ApplicationScene::Login;
  std::string previousGameId, casinoTriggeredProgressive;
  std::string lastSpin;  // the request that was answered last
  MachineState currentGameState;
  // By the open game. When that goes, all of it comes back.
  struct {
    bool spinActive = false, popups = false, coinMeterRollups = false, casinoHud = false;
    CoinTicket wager, win, withheld;  // the player has bet or won them, and the game has still to show it
  } taken;
  const CoinTicket flyingCoins{[this] { return CoinsFromActiveAnimationOverlays(); }};
  bool blockingAnimationPlaying = false, returnToLobbyRequestOutbound = false;
  RoutineHandle leaving;
  Ref<IAnimationOverlayController> animationOverlayController;
  Ref<IDialogController> dialogController;

  Platform::Notice<>::Listener hearsLowMemory{Platform::Device::LowMemory, [this] { LowMemoryHandler(); }};
  std::optional<double> lastLowMemory;
  bool lowMemoryLogged = false;
};

}  // namespace Vorq::Casino

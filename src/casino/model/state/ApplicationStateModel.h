#pragma once

#include "IApplicationStateModel.h"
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
  bool SpinActive() const override { return spinActive; }
  void SetSpinActive(bool active) override { spinActive = active; }
  std::int64_t CoinsFromActiveSpin() const override { return coinsFromActiveSpin; }
  void SetCoinsFromActiveSpin(std::int64_t coins) override { coinsFromActiveSpin = coins; }
  std::int64_t CoinsFromOutboundWager() const override { return coinsFromOutboundWager; }
  void SetCoinsFromOutboundWager(std::int64_t coins) override { coinsFromOutboundWager = coins; }
  std::int64_t CoinsWitheldByGame() const override { return coinsWitheldByGame; }
  void SetCoinsWitheldByGame(std::int64_t coins) override { coinsWitheldByGame = coins; }
  std::int64_t CoinsInPopup() const override { return coinsInPopup; }
  void SetCoinsInPopup(std::int64_t coins) override { coinsInPopup = coins; }
  std::int64_t CoinsFromActiveAnimationOverlays() const override;
  bool GameSuppressingPopups() const override { return gameSuppressingPopups; }
  void SetGameSuppressingPopups(bool suppressing) override { gameSuppressingPopups = suppressing; }
  bool GameSuppressingCoinMeterRollups() const override { return gameSuppressingCoinMeterRollups; }
  void SetGameSuppressingCoinMeterRollups(bool suppressing) override { gameSuppressingCoinMeterRollups = suppressing; }
  bool GameDisabledCasinoHud() const override { return gameDisabledCasinoHud; }
  void SetGameDisabledCasinoHud(bool disabled) override { gameDisabledCasinoHud = disabled; }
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
  bool spinActive = false, gameSuppressingPopups = false, gameSuppressingCoinMeterRollups = false;
  bool gameDisabledCasinoHud = false, blockingAnimationPlaying = false, returnToLobbyRequestOutbound = false;
  RoutineHandle leaving;
  std::int64_t coinsFromActiveSpin = 0, coinsFromOutboundWager = 0, coinsWitheldByGame = 0, coinsInPopup = 0;
  Ref<IAnimationOverlayController> animationOverlayController;
  Ref<IDialogController> dialogController;

  Platform::Notice<>::Listener hearsLowMemory{Platform::Device::LowMemory, [this] { LowMemoryHandler(); }};
  std::optional<double> lastLowMemory;
  bool lowMemoryLogged = false;
};

}  // namespace Vorq::Casino

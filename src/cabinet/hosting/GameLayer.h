#pragma once

#include "integration/games/IGameLayer.h"

namespace Vorq::Cabinet {

using Integration::IGameController;
using Integration::INetworkData;
using Integration::IScene;

// A game that cannot be opened, whatever the reason, is taken away again and reported with ErrorLoading.
class GameLayer : public Component, public virtual Integration::IGameLayer {
 public:
  bool Loaded() const override { return state == State::Loaded; }
  bool Loading() const override { return state == State::Loading; }
  bool Unloading() const override { return state == State::Unloading; }
  bool GameHasControl() const override { return gameController && gameController->HasControl(); }
  bool HasFinishedLoading() const override { return Loaded() && gameController->HasFinishedLoading(); }
  std::string GameName() const override { return Loaded() ? gameController->GameName() : ""; }

  bool Preload(const std::string& availableGame) override;
  bool Load(const std::string& availableGame, const std::vector<INetworkData>& extraMachineInfoRequestParams) override;
  bool Unload() override;
  bool AreAssetsAvailable(const std::string& availableGame) const override;

  bool AwaitsPlay() const override { return Loaded() && gameController->AwaitsPlay(); }
  bool PerformPlay(const Integration::CabinetInterface::DashConfiguration& bet, bool useFreeMinBet) override {
    return Loaded() && gameController->PerformPlay(bet, useFreeMinBet);
  }
  void ShowCurrentScene(bool show) override;
  bool AllowGameExit() const override { return !Loaded() || !gameController || gameController->AllowGameExit(); }

  bool RegisterLoadingGame(IGameController& loadingGameLayer, int expectedGameLayers) override;
  bool RegisterLoadingScene(IScene& loadingGameLayer) override;
  Ref<IGameController> GameController() const override { return gameController; }
  std::string LastLoadedGameName() const override { return lastLoadedGameName; }
  void FireSidePanelAnimationFinished() override { SidePanelAnimationFinished(); }

 protected:
  void OnCreated() override;

 private:
  enum class State { Idle, Loading, Loaded, Unloading };

  bool Begin(const std::string& availableGame, const std::vector<INetworkData>& parameters, bool isPreload);
  void AssetBundlesDownloaded(const std::string& availableGameName, bool success);
  void FailLoading(const std::string& availableGameName);
  bool HandOverScenes();
  Routine GiveUpInTime(std::string availableGameName);
  void ListenToGame(bool listen);
  void UnloadScenes();
  void UnloadDamagedBundles();

  void GameFinishedLoadingHandler(const std::string& gameName);
  void AllScenesUnloadedHandler(const std::string&) { UnloadScenes(); }
  void SceneLoadedHandler(const std::string& sceneName);
  void SceneUnloadedHandler(const std::string& sceneName);
  void ServerMessageHandler(const INetworkData& message);
  void ServerErrorHandler(const INetworkData& message);
  void AllPlayElementsFinishedHandler() { AllPlayElementsFinished(); }
  void FinishedTransitionHandler(const std::string& scene) { FinishedTransition(scene); }
  void StartingTransitionHandler(const std::string& scene) { StartingTransition(scene); }
  void TakingControlHandler(const std::string& game, bool initialLoad) { GameReceivedControl(game, initialLoad); }
  void ReleasingControlHandler(const std::string& game) { GameReleasedControl(game); }

  State state = State::Idle;
  bool isPreload = false;
  std::string lastLoadedGameName;  // whose bundles are in memory
  Ref<IGameController> gameController;
  std::map<std::string, Ref<IScene>> sceneControllers;
  int expectedScenes = -1;  // until the game's controller has said how many there are
  bool hasAllScenes = false;
  std::vector<INetworkData> machineInfoParameters;
  std::string mainScene;                  // holds the game's controller
  std::vector<std::string> loadedScenes;  // that and those that came with it
  RoutineHandle patience;
};

}  // namespace Vorq::Cabinet

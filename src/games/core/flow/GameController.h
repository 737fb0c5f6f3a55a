#pragma once

#include "LoadedScenesManager.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/requests/GameLayerRequestManager.h"
#include "games/core/flow/transitions/TransitionController.h"
#include "integration/cabinet/GamePanel.h"

namespace Games::Shared {

// One loaded game. It brings its scenes in, asks the server for the machine, and then follows the server from location
// to location: free games, a bonus, back to the base game. Its current scene has control of the dash while the server
// can be reached and no popup of the casino is open.
class GameController : public Component, public virtual Integration::IGameController {
 public:
  // Empty while no game is there.
  static Ref<GameController> Instance() { return instance; }

  void Describe(Fields& fields) override;

  bool RegisterGameScenes(const std::map<std::string, Ref<IScene>>& gameScenes,
                          const std::vector<INetworkData>& extraMachineInfoRequestParameters) override;
  bool HasFinishedLoading() const override { return hasFinishedLoading; }
  std::string GameName() const override { return gameName; }
  void Unload() override;
  bool AwaitsPlay() const override;
  bool PerformPlay(const Integration::CabinetInterface::DashConfiguration& bet, bool useFreeMinBet) override;
  void ShowCurrentScene(bool show) override;
  void SetGameLocation(const std::string& currentLocation, const std::string& nextLocation) override;
  // True when that is in another scene.
  bool TransitionToNextLocation() override;
  bool LeadsHome() const override;
  // For a bonus that ends without a reply. One that has named another place counts.
  void LeadOn(const std::string& location);
  // Every way there leads through here. Whoever comes home has seen all that had led him away, and the server hears of
  // it: otherwise the game would open there again.
  void ArriveAtNextLocation();
  // Whether a spin says enough of where it leads.
  bool CanFollow(const INetworkData& spin) const;

  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;
  // Takes control as soon as that is possible. The scene then hears all reasons that have come together.
  void TakeControl(GameControlReason reason);
  void AddControlReason(GameControlReason reason) { pendingControlReasons.push_back(reason); }
  bool SceneHasControl() const;
  // Whether the player is there, or will be when the game has opened.
  bool IsIn(const IScene& scene) const;
  bool AllowGameExit() const override;

  GameLayerRequestManager& RequestManager() const { return *requestManager; }
  std::vector<Ref<IScene>> GetAdditionalScenesForGame(const std::string& location) const;

  Event<bool> OnSceneControlChanged;  // whether the current scene has it now

  Ref<LoadedScenesManager> loadedScenesManager;
  Ref<FeatureNameDataForwarder> featureNameForwarder;
  Ref<TransitionController> transitionController;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;
  void Update() override { LeaveDeadEnd(); }

 private:
  void LoadOtherScenes();
  void LeaveDeadEnd();
  void HandleAllScenesLoaded();
  void HandleServerMessage(const INetworkData& message);
  void SetCurrentGameScene(Ref<IGameScene> scene);
  void PrepareTransition();
  void SwapScenes();
  void SwapAdditionalScenes();
  void HandleScenePlayElementsComplete();
  bool IsLeavingScene() const;
  void InvokeSceneControlChanged() { OnSceneControlChanged(SceneHasControl()); }

  bool ControlAvailable() const;
  void RegisterGameControlEvents(bool registering);
  void HandleServerDisconnected() { ReleaseControl(GameControlReason::Server); }
  void HandleServerReady() { TakeControl(GameControlReason::Server); }
  void HandlePopupOpened() { ReleaseControl(GameControlReason::Popup); }
  void HandlePopupQueueFinished() { TakeControl(GameControlReason::Popup); }

  void ProcessSpinLocation(const GameLocationData& location);
  void HandleDisplayModeChange(Integration::CabinetInterface::GamePanelDisplayMode displayMode,
                               Integration::CabinetInterface::DisplayModeChangeBehavior behavior);
  void HandleStartingTransition(const std::string& sceneName) { StartingTransition(sceneName); }
  void HandleFinishedTransition(const std::string& sceneName);
  void HandleAllScenesUnloaded();

  static inline Ref<GameController> instance;

  std::string gameName;
  Owned<GameLayerRequestManager> requestManager;
  bool hasFinishedLoading = false;
  bool hasControl = false;
  std::vector<GameControlReason> pendingControlReasons;
  Ref<IGameScene> currentGameScene;
  Ref<IScene> nextScene;
  std::string currentGameName;  // the locations that they show
  std::string nextGameName;
  int tapsInVain = 0;  // since the server has last heard of the game
  double firstTapInVain = 0;
};

}  // namespace Games::Shared

#pragma once

#include "IGameController.h"

namespace Integration {

// Hosts one slot game at a time: brings its bundles and scenes in, hands plays on to it and lets it go again.
class IGameLayer : public Single<IGameLayer> {
 public:
  virtual ~IGameLayer() = default;

  virtual bool Loaded() const = 0;
  virtual bool Loading() const = 0;
  virtual bool Unloading() const = 0;
  virtual bool GameHasControl() const = 0;
  virtual bool HasFinishedLoading() const = 0;
  virtual std::string GameName() const = 0;

  // Brings the game's bundles in and shows nothing yet.
  virtual bool Preload(const std::string& availableGame) = 0;
  // False when it is refused, because another game is there or on its way.
  virtual bool Load(const std::string& availableGame,
                    const std::vector<INetworkData>& extraMachineInfoRequestParams) = 0;
  virtual bool Unload() = 0;
  // Whether the game could start without a download.
  virtual bool AreAssetsAvailable(const std::string& availableGame) const = 0;

  // As IGameController does it.
  virtual bool AwaitsPlay() const = 0;
  virtual bool PerformPlay(const CabinetInterface::DashConfiguration& bet, bool useFreeMinBet) = 0;
  virtual void ShowCurrentScene(bool show) = 0;
  virtual bool AllowGameExit() const = 0;

  // For the game: its controller announces itself and how many scenes belong to it, and each scene reports in.
  virtual bool RegisterLoadingGame(IGameController& loadingGameLayer, int expectedGameLayers) = 0;
  virtual bool RegisterLoadingScene(IScene& loadingGameLayer) = 0;
  virtual Ref<IGameController> GameController() const = 0;
  virtual std::string LastLoadedGameName() const = 0;
  virtual void FireSidePanelAnimationFinished() = 0;

  Event<const std::string&> ErrorLoading;               // the game
  Event<const std::string&> FinishedLoading;            // the game
  Event<const std::string&> FinishedUnloading;          // the game
  Event<const std::string&> StartingTransition;         // the scene that comes
  Event<const std::string&> FinishedTransition;         // the scene that is shown now
  Event<const std::string&, bool> GameReceivedControl;  // the game, and whether it has just been loaded
  Event<const std::string&> GameReleasedControl;        // the game
  Event<> SidePanelAnimationFinished;
  Event<> AllPlayElementsFinished;
};

}  // namespace Integration

#pragma once

#include "IScene.h"
#include "base/INetworkData.h"

namespace Integration {

namespace CabinetInterface {
struct DashConfiguration;
}

// Why a game takes control, or gives it up.
enum class GameControlReason { Server, Popup, Transition, InitialLoad, Unload };

// A game or a scene with control acts and takes taps. It gives control up to popups and transitions.
class IGameControl {
 public:
  virtual ~IGameControl() = default;

  virtual bool HasControl() const = 0;
  virtual void TakeControl(const std::vector<GameControlReason>& reasons) = 0;
  virtual void ReleaseControl(GameControlReason reason) = 0;
};

class IAllowGameExit {
 public:
  virtual ~IAllowGameExit() = default;

  virtual bool AllowGameExit() const = 0;
};

// One loaded game, as the game layer sees it.
class IGameController : public virtual IGameControl, public virtual IAllowGameExit {
 public:
  // All scenes of the game are there, by their names. The parameters go along with the game's first request.
  virtual bool RegisterGameScenes(const std::map<std::string, Ref<IScene>>& scenes,
                                  const std::vector<INetworkData>& extraMachineInfoRequestParams) = 0;
  virtual bool HasFinishedLoading() const = 0;
  virtual std::string GameName() const = 0;
  virtual void Unload() = 0;
  // Whether a spin may begin: the last one has been seen to its end, and the player stays where he is.
  virtual bool AwaitsPlay() const = 0;
  // Starts the reels, or whatever the current scene plays with, and sends the spin. False when nothing could start:
  // nothing has been bet then. The free minimum bet is offered to players who have run out of coins.
  virtual bool PerformPlay(const CabinetInterface::DashConfiguration& bet, bool useFreeMinBet) = 0;
  virtual void ShowCurrentScene(bool show) = 0;
  virtual void SetGameLocation(const std::string& current, const std::string& next) = 0;
  virtual bool TransitionToNextLocation() = 0;
  // Whether the player is at home, or goes there from here.
  virtual bool LeadsHome() const = 0;

  Event<const std::string&> FinishedTransition;   // the scene that is shown now
  Event<const std::string&> StartingTransition;   // the scene that comes
  Event<const std::string&> FinishedLoading;      // the game
  Event<const std::string&, bool> TakingControl;  // the game, and whether it has just been loaded
  Event<const std::string&> ReleasingControl;     // the game
  Event<> AllPlayElementsFinished;
  Event<const std::string&> AllScenesUnloaded;  // the scene that holds the controller
};

}  // namespace Integration

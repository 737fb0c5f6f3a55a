#pragma once

#include "integration/games/IGameController.h"

namespace Games::Shared {

using Integration::GameControlReason;
using Integration::IScene;

// A scene that can hold control of the dash: the base game, free games, a bonus.
class IGameScene : public virtual Integration::IGameControl, public virtual Integration::IAllowGameExit {
 public:
  Event<> AllPlayElementsFinished;  // a play has been presented; the game moves on to where the server sent it
  Event<> TakingControl;
  Event<> ReleasingControl;
};

// A scene that the spin button plays.
class IPlayableGameScene : public virtual IGameScene {
 public:
  // Whether the last play has been seen to its end, with all that it has opened in this scene.
  virtual bool AwaitsPlay() const = 0;
  // False when it cannot start now.
  virtual bool PerformPlay() = 0;
};

// A scene that has to hear from the server before it can be shown.
class IServerInitializedScene {
 public:
  virtual ~IServerInitializedScene() = default;
  Event<IServerInitializedScene&> OnSceneInitialized;
};

// Loads its sounds shortly before it is shown.
class IPreloadAssets {
 public:
  virtual ~IPreloadAssets() = default;
  virtual void PreLoadAssets() = 0;
};

// A scene with a way out and a way in. The two mid-transition steps happen while something covers the screen.
class ITransitionableScene {
 public:
  virtual ~ITransitionableScene() = default;
  virtual void EnterSceneMidTransition() = 0;
  virtual void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) = 0;
  virtual void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) = 0;
  virtual void ExitSceneMidTransition() = 0;
};

}  // namespace Games::Shared

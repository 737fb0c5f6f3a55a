#pragma once

#include "games/core/flow/scenes/IGameScene.h"

namespace Games::Shared {

// When scenes are swapped under a transition: in its middle, or the new one at its start and the old one at its end.
enum class SceneSwapTime { MidTransition, StartEnd };

// An animation that covers the way from one scene to another.
class ITransitionScene : public virtual IScene {
 public:
  // The ways that it covers: from which scene to which. Where one side is empty, any scene is meant.
  virtual std::vector<std::pair<std::string, std::string>> Transitions() const = 0;
  static bool Covers(const std::pair<std::string, std::string>& way, const std::string& from, const std::string& to) {
    return (way.first.empty() || way.first == from) && (way.second.empty() || way.second == to);
  }
  virtual SceneSwapTime FromSceneSwapTime() const = 0;
  virtual SceneSwapTime ToSceneSwapTime() const = 0;
  virtual void PrepareTransition(Ref<IScene> currentScene, Ref<IScene> nextScene) = 0;
  // The first is told when the screen is covered, the second at the end.
  virtual void PerformTransition(const Event<>& sceneSwapHandler, const Event<>& transitionCompleteHandler) = 0;
};

}  // namespace Games::Shared

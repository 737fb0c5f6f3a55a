#pragma once

#include "TransitionElement.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/steps/ICleanup.h"
#include "integration/cabinet/PanelRemotes.h"

namespace Games::Shared {

// The scene with the animations that cover a game while it changes its scenes, one for each way. They are shown in a
// panel of the cabinet, over its buttons and meters or behind them.
class TransitionScene : public Component,
                        public virtual ITransitionScene,
                        public virtual IPreloadAssets,
                        public virtual ICleanup {
 public:
  enum class PanelLocations { FrontOfUI, BehindUI, None };

  void Describe(Fields& fields) override;

  std::string SceneName() const override { return sceneName; }
  void ShowScene() override;
  void HideScene() override;

  std::vector<std::pair<std::string, std::string>> Transitions() const override;
  SceneSwapTime FromSceneSwapTime() const override;
  SceneSwapTime ToSceneSwapTime() const override;
  void PrepareTransition(Ref<IScene> currentScene, Ref<IScene> nextScene) override;
  void PerformTransition(const Event<>& sceneSwapHandler, const Event<>& transitionCompleteHandler) override;

  void PreLoadAssets() override;
  void Cleanup() override;

  std::string sceneName;
  PanelLocations panelLocation = PanelLocations::FrontOfUI;
  std::vector<Ref<ITransitionElement>> transitionElements;
  std::vector<Ref<SceneObject>> editorObjects;  // help to author the scene, and are never shown
  DelayObject showSceneDelay, hideSceneDelay;

 protected:
  void OnStarted() override;
  void OnDestroyed() override;

  Ref<IScene> CurrentScene, NextScene;

 private:
  using IPanelRemote = Integration::CabinetInterface::IPanelRemote;

  Ref<ITransitionElement> CurrentTransitionElement() const;
  void PerformCurrentTransition();

  Ref<IPanelRemote> panelRemote;
  Event<> onSceneSwapReady, onTransitionComplete;
};

// One that is not ready before the machine has been described.
class TransitionSceneWithData : public TransitionScene,
                                public virtual IServerInitializedScene,
                                public virtual IAllDataForwardedListener {
 public:
  void AllDataForwarded(const std::string& command) override;
};

}  // namespace Games::Shared

#pragma once

#include "ITransitionScene.h"

namespace Games::Shared {

enum class TransitionState {
  None,
  Pending,  // the server has named a place in another scene
  PlayingOutro,
  PreSwapTransitionScene,
  PerformingSceneSwap,
  PostSwapTransitionScene,
  PlayingIntro
};

// Takes a game from one scene to another: the old scene's outro, an animation that covers the swap where there is one,
// the new scene's intro. Nobody has control meanwhile, so what fails on the way doesn't hold the others up.
class TransitionController : public Component {
 public:
  using ScenesOfLocation = std::vector<Ref<IScene>>;

  void Describe(Fields& fields) override;

  bool TransitionPending() const { return state == TransitionState::Pending; }
  bool TransitionInProgress() const { return state > TransitionState::Pending; }

  void AddTransitionSettings(Ref<ITransitionScene> transitionScene);
  // The newest preparation counts. The lists name what is shown along with each of the two scenes.
  void PrepareForTransition(Ref<IScene> currentScene, Ref<IScene> nextScene, ScenesOfLocation currentAdditionalScenes,
                            ScenesOfLocation nextAdditionalScenes);
  void PerformTransition();

  Event<const std::string&> StartingTransition;  // the scene that comes
  Event<const std::string&> FinishedTransition;  // the scene that is there now

  bool autoDisablePopups = true;

 protected:
  virtual void OnTransitionComplete();
  virtual void FinishTranisitionProcess();
  virtual void PerformSceneSwitch();

  Ref<IScene> fromScene;
  Ref<IScene> toScene;
  Ref<ITransitionScene> activeTransitionScene;

 private:
  struct TransitionSetting {
    std::string FromSceneName;
    std::string ToSceneName;
    Ref<ITransitionScene> TransitionScene;
  };

  Ref<ITransitionScene> GetTransitionScene(const std::string& fromSceneName, const std::string& toSceneName) const;
  bool SwapsMidway(SceneSwapTime (ITransitionScene::*time)() const) const;
  void OutroComplete();
  void SwapReady();
  void IntroComplete();
  void ShowNextScenes();
  void HidePreviousScenes();

  TransitionState state = TransitionState::None;
  std::vector<TransitionSetting> transitionSettings;
  ScenesOfLocation fromAdditionalScenes;
  ScenesOfLocation toAdditionalScenes;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/dash/DashButtonController.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/flow/statics/StaticObjectConditions.h"
#include "games/core/flow/transitions/TransitionController.h"
#include "games/core/media/HeldClips.h"
#include "games/core/reels/IReelController.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// The ways into the minigames that hide behind the symbols of the reels, from one to the next, and home.
namespace Games::JorvaneProg {

using Integration::IScene;

// Leaves it to a step to take the player from one scene to the other. Only then the next one begins.
class JorvaneProgTransitionController : public Shared::TransitionController {
 public:
  void Describe(Fields& fields) override;

  // Of the way that the player is on.
  Ref<IScene> CurrentScene() const { return fromScene; }
  Ref<IScene> NextScene() const { return toScene; }

  Shared::DelayObject transitionDelay;

 protected:
  void OnTransitionComplete() override {}
  void PerformSceneSwitch() override;

 private:
  void TransitionDelayFinished(Shared::IDelayElement&);
};

// The symbol of a minigame grows until the player has fallen into it, and shrinks again when he comes out. Each
// minigame has a reel of its own. A tap takes him there at once.
class JorvaneProgDelayedTransition : public Shared::Step, public virtual Shared::IStaticObjectUser {
 public:
  // Its place in the list is the reel.
  struct TransitionAnimation {
    std::string sceneName;
    std::string symbolName;
    std::vector<Ref<Clip>> animationClips;  // one for each row
    void Describe(Fields& fields) {
      fields("SceneName", sceneName);
      fields("SymbolName", symbolName);
      fields("AnimationClips", animationClips);
    }
  };

  void Describe(Fields& fields) override;
  std::vector<std::string> GetUsedObjectNames() const override { return staticInputCameras; }

  Ref<Shared::SceneControllerBase> baseGameScene;
  std::string baseGameSceneName = "BaseGame";
  Ref<Shared::IReelController> reelController;
  Ref<JorvaneProgTransitionController> transitionController;
  std::vector<TransitionAnimation> transitionAnimations;
  Ref<AudioClip> transitionToBonusAudio;
  Ref<AudioClip> transitionFromBonusAudio;
  std::vector<Ref<SceneObject>> elementsToCleanupOnTransition;
  Shared::DelayObject onLeavingLastFreeGame;   // nobody waits for these two,
  Shared::DelayObject onEnteringEachMiniGame;  // and who is in a hurry may miss them
  std::vector<Ref<Camera>> inputCameras;       // where a tap counts
  std::vector<std::string> staticInputCameras;
  Ref<Shared::TexturedDashButtonController> dashButtonController;

 protected:
  void OnStarted() override;
  void OnDestroyed() override { heldClips.ReleaseAll(); }
  void Update() override;
  void Perform() override;
  void Rest() override;

  bool transitionInProgress = false;

 private:
  void Slam() { Finish(); }
  bool IsTapped() const;
  bool IsHome(const Ref<IScene>& scene) const { return scene && scene->SceneName() == baseGameSceneName; }
  // The reel that leads to a scene; -1 when none does.
  int ReelOf(const Ref<IScene>& scene) const;
  // The clip players of the symbols there that lead on, from the top, each with its clip.
  std::vector<std::pair<Ref<ClipPlayer>, Ref<Clip>>> SymbolsOn(int reel) const;
  Routine Go();
  Routine PlaySymbols(int reel, bool forward);

  Shared::HeldClips heldClips;
  std::pair<int, int> sound{-1, -1};  // the clip and its playback
};

}  // namespace Games::JorvaneProg

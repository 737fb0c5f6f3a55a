/*
 * Declares a scene that is at once the background and the transition between the scenes in front
 * of it. The caller names both scenes in PrepareTransition and then hands its handlers to
 * PerformTransition; the rest happens through routines and callbacks. The private fields hold the
 * state of one transition at a time, so a second one must not begin before the first has
 * completed.
 */
#pragma once

#include "WistoSceneConfiguration.h"
#include "base/INetworkData.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/transitions/ITransitionScene.h"

namespace Games::WstVll_5R {

// The one large landscape behind all scenes of the game. On the way from one to another the reels leave, the view
// travels on, and other reels come to where it ends.
class WistoTransitionScene : public Component,
                             public virtual Shared::ITransitionScene,
                             public virtual Shared::IPowerhitListener,
                             public virtual Shared::IServerInitializedScene,
                             public virtual Shared::IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::pair<std::string, std::string>> Transitions() const override;
  Shared::SceneSwapTime FromSceneSwapTime() const override { return Shared::SceneSwapTime::MidTransition; }
  Shared::SceneSwapTime ToSceneSwapTime() const override { return Shared::SceneSwapTime::MidTransition; }
  void PrepareTransition(Ref<Integration::IScene> currentScene, Ref<Integration::IScene> nextScene) override;
  void PerformTransition(const Event<>& sceneSwapHandler, const Event<>& transitionCompleteHandler) override;

  std::string SceneName() const override { return "Shared_BG_FG"; }
  void ShowScene() override { Owner().SetActive(true); }
  void HideScene() override;

  void OnPowerHitGameLoaded(const std::string& featureName, const Integration::INetworkData& powerhitData,
                            const Integration::INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const Integration::INetworkData&,
                                     const Integration::INetworkData&) override {}
  void AllDataForwarded(const std::string& command) override;

  // Unknown when no condition in either list passes.
  AspectRatios CurrentAspectRatio() const;

  Ref<ClipPlayer> backgroundAnimationPlayer;
  // Searched by feature name for a restored feature, and paired with itself to list the
  // transitions.
  std::vector<Ref<WistoSceneConfiguration>> sceneConfigurations;
  // The first entry that matches both scene names is used.
  std::vector<Ref<WistoTransitionConfiguration>> transitionConfigurations;
  Ref<Shared::MultiSlamInputDetector> inputDetector;
  std::vector<Shared::ConditionObject> tallConditions, wideConditions;
  bool hideScene = false;  // a feature that brings a landscape of its own goes without this one

 protected:
  void OnStarted() override;

 private:
  void OnTransitionAudioLoaded();
  void OnTransitionSlammed();
  void OnServerError(const Integration::INetworkData& error);
  void OnAspectRatioConditionChanged(bool passes);
  void PresentationCompleted();
  void InvokeSceneSwapReady() { swapHandler.Take()(); }
  void InvokeTransitionComplete() { completeHandler.Take()(); }
  void InvokeSceneInitiated() { OnSceneInitialized(*this); }
  Routine RunAnimation();
  void BeginSlam();
  void EndSlam();
  void CallPresentationComplete();
  void EndTransition();

  // The first two are set from the active configuration and cleared with it; powerhitScene waits
  // separately for a known aspect ratio.
  Ref<WistoSceneConfiguration> fromScene, toScene, powerhitScene;
  // Empty outside a transition, which PresentationCompleted relies on to tell whether the
  // animation has ended.
  Ref<WistoTransitionConfiguration> activeTransition;
  // True from the request until its reply, refusal or failure.
  bool pendingPresentationComplete = false;
  // PerformTransition was called while the sound was still loading.
  bool pendingTransitionAudioLoaded = false;
  bool isLoadingAudio = false;
  // Tells a slam whether the swap handler has already been called.
  bool sceneSwapInvoked = false;
  // Replaced by PerformTransition on each call.
  Event<> swapHandler, completeHandler;
  mutable std::vector<std::pair<std::string, std::string>> transitions;  // made when first asked for
};

}  // namespace Games::WstVll_5R

#pragma once

#include "IGameScene.h"
#include "IntermediarySceneHelper.h"
#include "SceneBase.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/extensions/IDynamicExtensionBuilder.h"

namespace Games::Shared {

// What all scenes have in common that can hold control: how dash and popups stand meanwhile, the ways in and out, and
// when the scene is ready to be shown.
class SceneControllerBase : public SceneBase,
                            public virtual IGameScene,
                            public virtual IServerInitializedScene,
                            public virtual ITransitionableScene,
                            public virtual IAllDataForwardedListener,
                            public virtual IPreloadAssets {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;

  bool HasControl() const override { return hasControl; }
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;
  bool AllowGameExit() const override { return false; }

  void EnterSceneMidTransition() override { transitionInSetupFlow->PerformDelayAction({}); }
  void PerformSceneIntro(Ref<IScene> previousScene, const Event<>& transitionFinished) override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;
  void ExitSceneMidTransition() override { transitionOutCleanupFlow->PerformDelayAction({}); }

  void AllDataForwarded(const std::string& command) override;
  // The sounds stay loaded until the scene is switched off.
  void PreLoadAssets() override;

  bool disablePopups = false;
  bool disableDash = false;
  DelayObject transitionInFlow;
  DelayObject transitionOutFlow;
  DelayObject transitionInSetupFlow;     // while something covers the screen
  DelayObject transitionOutCleanupFlow;  // likewise
  Ref<IDynamicExtensionBuilderController> dynamicExtensionBuilderController;
  Ref<IntermediarySceneHelper> intermediarySceneHelper;
  std::vector<Ref<AudioClip>> audioClipsToPreload;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

  virtual bool DisableCoinMeterRollup() const { return true; }
  virtual bool DisablePopups() const;
  virtual bool DisableDash() const { return disableDash; }
  // Whether the dash may offer a spin when the scene takes control.
  virtual bool AllowTakeControlSpin() const { return true; }
  // A request was refused.
  virtual void ProcessError(const INetworkData& error) = 0;

  virtual void InvokeAllPlayElementsFinished() { AllPlayElementsFinished(); }
  virtual void InvokeSceneInitiated() { OnSceneInitialized(*this); }

  virtual void OnExtensionsInitialized(IDynamicExtensionBuilder&);
  // The way in or out is over: whoever changes the scenes goes on.
  virtual void OnTransitionInFlowComplete(IDelayElement&) { transitionFlowCompleteHandler.Take()(); }
  virtual void OnTransitionOutFlowComplete(IDelayElement&) { transitionFlowCompleteHandler.Take()(); }

  bool hasControl = false;
  Event<> transitionFlowCompleteHandler;

 private:
  void ErrorHandler(const INetworkData& error) { ProcessError(error); }

  std::vector<int> audioClipsToPreloadIds;
};

}  // namespace Games::Shared

/*
 * Brings a scene from its first data to control and through its transitions. Once the machine info
 * has been forwarded and the extension builder, if there is one, is initialized, the scene is
 * announced as initiated. The ways in and out each run a flow and then call the handler they were
 * given. Both keep it in the same field, so only one of them can be under way at a time. Taking
 * control settles dash and popups before the intermediary helper moves on.
 */
#include "SceneControllerBase.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/GameLayerAudio.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using namespace Integration;
using CabinetInterface::ICabinetManager;

void SceneControllerBase::Describe(Fields& fields) {
  SceneBase::Describe(fields);
  fields(NAMED(disablePopups, disableDash, dynamicExtensionBuilderController, intermediarySceneHelper,
               audioClipsToPreload));
  // The four flows go by other names here than their members do, so renaming a member must leave
  // these strings alone.
  fields("transitionInDelay", transitionInFlow);
  fields("transitionOutDelay", transitionOutFlow);
  fields("transitionOutCleanupDelay", transitionOutCleanupFlow);
  fields("transitionInSetupDelay", transitionInSetupFlow);
}

void SceneControllerBase::OnStarted() {
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerErrorEvent.Add(this, &SceneControllerBase::ErrorHandler);
  SceneBase::OnStarted();
}

void SceneControllerBase::PreLoadAssets() {
  for (const Ref<AudioClip>& clip : audioClipsToPreload) {
    // The ids are kept because unloading goes by id, not by clip.
    if (clip) audioClipsToPreloadIds.push_back(GameLayerAudio::Grouping().LoadAudioClip(clip));
  }
}

void SceneControllerBase::OnDisabled() {
  // The exchange empties the list first, so being switched off twice doesn't unload a clip twice.
  for (const int id : std::exchange(audioClipsToPreloadIds, {})) GameLayerAudio::Grouping().UnloadAudioClip(id);
}

void SceneControllerBase::ShowScene() {
  SceneBase::ShowScene();
  ICasinoManager::Instance()->EnableCoinMeterRollup(!DisableCoinMeterRollup());
}

// While the scene is only passed through, popups would come up in the middle of the way.
bool SceneControllerBase::DisablePopups() const {
  return disablePopups || (intermediarySceneHelper && intermediarySceneHelper->IntermediaryLocation() &&
                           !intermediarySceneHelper->AllowPopups());
}

void SceneControllerBase::TakeControl(const std::vector<GameControlReason>& reasons) {
  const auto casino = ICasinoManager::Instance();
  const auto cabinet = ICabinetManager::Instance();
  // A queued popup holds the dash back only in the scene with this very name; elsewhere
  // DisableDash() alone decides.
  if (DisableDash() || (casino->PopupQueued() && sceneName == "BaseGame")) {
    cabinet->DisableDash();
  } else {
    const bool hasJustMoved = std::count(reasons.begin(), reasons.end(), GameControlReason::Transition);
    // Control that comes with a transition still enables the dash, but without the offer of a
    // spin.
    cabinet->EnableDash(AllowTakeControlSpin() && !hasJustMoved);
  }
  // A lost line leaves them as they were: a step may have let popups in, and wait until they have been closed.
  const bool wasLineLost = reasons == std::vector{GameControlReason::Server};
  // Only a list with Server as its single entry counts as a lost line. With popups disabled,
  // {Server} changes nothing, while {Server, Transition} turns them off.
  if (!DisablePopups() || !wasLineLost) casino->AllowPopups(!DisablePopups(), false);
  hasControl = true;
  TakingControl();
  if (intermediarySceneHelper) intermediarySceneHelper->TransitionToNextLocation();
}

void SceneControllerBase::ReleaseControl(GameControlReason) {
  hasControl = false;
  ReleasingControl();
}

void SceneControllerBase::PerformSceneIntro(Ref<IScene>, const Event<>& transitionFinished) {
  // Stored before the flow starts, because a flow may finish at once and its completion takes the
  // handler from here.
  transitionFlowCompleteHandler = transitionFinished;
  transitionInFlow->PerformDelayAction({this, &SceneControllerBase::OnTransitionInFlowComplete});
}

void SceneControllerBase::PerformSceneOutro(Ref<IScene>, const Event<>& transitionFinished) {
  transitionFlowCompleteHandler = transitionFinished;
  transitionOutFlow->PerformDelayAction({this, &SceneControllerBase::OnTransitionOutFlowComplete});
}

void SceneControllerBase::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo) return;
  if (dynamicExtensionBuilderController && !dynamicExtensionBuilderController->Initialized()) {
    // Machine info may arrive again before the builder is done; AddUnique keeps that to one
    // subscription, and so to one announcement.
    dynamicExtensionBuilderController->InitializationComplete.AddUnique(this,
                                                                        &SceneControllerBase::OnExtensionsInitialized);
  } else {
    InvokeSceneInitiated();
  }
}

void SceneControllerBase::OnExtensionsInitialized(IDynamicExtensionBuilder&) {
  dynamicExtensionBuilderController->InitializationComplete.Remove(this, &SceneControllerBase::OnExtensionsInitialized);
  InvokeSceneInitiated();
}

}  // namespace Games::Shared

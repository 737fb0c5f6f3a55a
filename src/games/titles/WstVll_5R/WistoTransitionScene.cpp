/*
 * Moves the game from one scene to another by animating reels out and in while a clip runs on the
 * shared background. PrepareTransition picks the matching configuration and starts loading its
 * sound, PerformTransition stores the two handlers, and RunAnimation fires the swap handler midway
 * and the completion handler at the end. A slam cuts the routine short but still delivers what is
 * outstanding, swap first. Where a configuration demands it, completion also waits for the
 * server's answer or refusal. A few flags let sound, server and animation finish in differing
 * orders.
 */
#include "WistoTransitionScene.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::WstVll_5R {

using namespace Integration;
using namespace Shared;

static const Registered<WistoTransitionScene> registeredWistoTransitionScene;

static Event<const INetworkData&>& Refusals() {
  return INetworkManager::Instance()->SelectProxy(ServerProxy::RGS)->ServerErrorEvent;
}

void WistoTransitionScene::Describe(Fields& fields) {
  fields(NAMED(backgroundAnimationPlayer, sceneConfigurations, transitionConfigurations, inputDetector, tallConditions,
               wideConditions, hideScene));
}

void WistoTransitionScene::OnStarted() {
  IGameLayer::Instance()->RegisterLoadingScene(*this);
  for (const auto* conditions : {&tallConditions, &wideConditions}) {
    for (const ConditionObject& condition : *conditions) {
      if (!condition) continue;
      condition->ConditionChangedEvent.AddUnique(this, &WistoTransitionScene::OnAspectRatioConditionChanged);
    }
  }
}

// The shape of the screen

AspectRatios WistoTransitionScene::CurrentAspectRatio() const {
  const auto passes = [](const ConditionObject& condition) { return condition && condition.Passes(); };
  // Tall conditions are asked first, so they win when both lists have a passing entry.
  if (std::ranges::any_of(tallConditions, passes)) return AspectRatios::Tall;
  return std::ranges::any_of(wideConditions, passes) ? AspectRatios::Wide : AspectRatios::Unknown;
}

void WistoTransitionScene::OnAspectRatioConditionChanged(bool) {
  // The scene stays remembered while the ratio is unknown, and a later condition change tries
  // again. Once it has been snapped on it is forgotten, so further changes don't snap it a second
  // time.
  if (!powerhitScene || CurrentAspectRatio() == AspectRatios::Unknown) return;
  std::exchange(powerhitScene, {})->SnapOn(CurrentAspectRatio());
}

void WistoTransitionScene::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData&,
                                                const INetworkData&) {
  const auto belongs = [&](const auto& scene) { return scene && scene->FeatureName() == featureName; };
  const auto found = std::ranges::find_if(sceneConfigurations, belongs);
  powerhitScene = found == sceneConfigurations.end() ? nullptr : *found;
  // Tries at once, because the conditions may have settled before the feature was loaded; the
  // argument is ignored.
  OnAspectRatioConditionChanged(true);
}

// The ways

std::vector<std::pair<std::string, std::string>> WistoTransitionScene::Transitions() const {
  // Holds ordered pairs, so three scenes with different names give six. An empty result doesn't
  // count as made and is worked out again on the next call.
  if (!transitions.empty()) return transitions;
  for (const auto& from : sceneConfigurations) {
    for (const auto& to : sceneConfigurations) {
      if (from && to && from->SceneName() != to->SceneName())
        transitions.emplace_back(from->SceneName(), to->SceneName());
    }
  }
  return transitions;
}

// The landscape stays between two ways.
void WistoTransitionScene::HideScene() {
  const auto locations = GameLocationManager::Instance();
  const bool hasOwnLandscape =
      locations && locations->Data() && locations->Data()->NextLocation == "GrandaVeloRespinsBonus";
  if (hideScene && hasOwnLandscape) Owner().SetActive(false);
}

void WistoTransitionScene::PrepareTransition(Ref<IScene> currentScene, Ref<IScene> nextScene) {
  if (!currentScene || !nextScene) return;
  const auto leads = [&](const auto& way) {
    return way && way->Matches(currentScene->SceneName(), nextScene->SceneName());
  };
  const auto found = std::ranges::find_if(transitionConfigurations, leads);
  // Without a match activeTransition stays as it is, and when that is empty PerformTransition
  // swaps directly.
  if (found == transitionConfigurations.end()) return;
  activeTransition = *found;
  fromScene = activeTransition->fromScene;
  toScene = activeTransition->toScene;
  const auto audio = activeTransition->transitionAudio;
  if (!audio || audio->IsClipLoaded()) return;
  // Set before Load, so that a callback arriving during that call still leaves the flag false.
  isLoadingAudio = true;
  audio->Load(true, {this, [this](AudioHolder&) { OnTransitionAudioLoaded(); }});
}

// A sound that cannot be loaded holds nobody up.
void WistoTransitionScene::OnTransitionAudioLoaded() {
  isLoadingAudio = false;
  if (std::exchange(pendingTransitionAudioLoaded, false)) StartRoutine(RunAnimation());
}

// Without a way the scenes change at once.
void WistoTransitionScene::PerformTransition(const Event<>& sceneSwapHandler,
                                             const Event<>& transitionCompleteHandler) {
  swapHandler = sceneSwapHandler;
  completeHandler = transitionCompleteHandler;
  // The animation can't start before its sound is there; OnTransitionAudioLoaded sees the pending
  // flag and starts it then.
  if (isLoadingAudio) {
    pendingTransitionAudioLoaded = true;
  } else if (activeTransition) {
    StartRoutine(RunAnimation());
  } else {
    InvokeSceneSwapReady();
    InvokeTransitionComplete();
  }
}

Routine WistoTransitionScene::RunAnimation() {
  sceneSwapInvoked = false;
  // Has to come before CallPresentationComplete: if that request can't be sent, input is enabled
  // immediately, and a later BeginSlam would switch it off again.
  BeginSlam();
  if (activeTransition->transitionAudio) activeTransition->transitionAudio->Play();
  if (activeTransition->callPresentationComplete) CallPresentationComplete();
  WistoSceneConfiguration::PlayAnimation(backgroundAnimationPlayer, activeTransition->TransitonClip());
  // What remains of the clip after both reel animations is spent waiting between them. A clip of 3
  // s with an exit of 1 s and an enter of 0.5 s leaves 1.5 s, so the new reels settle as the view
  // stops.
  float travelTime = activeTransition->TransitonClip() ? activeTransition->TransitonClip()->length : 0;
  if (fromScene) {
    const float exitTime = fromScene->GetReelExitDuration(CurrentAspectRatio());
    fromScene->PlayReelExit(CurrentAspectRatio());
    co_await Seconds(exitTime);
    fromScene->HideReels(CurrentAspectRatio());
    travelTime -= exitTime;
  }
  // Marked before the handler runs, so that a slam from here on doesn't swap a second time.
  sceneSwapInvoked = true;
  InvokeSceneSwapReady();
  if (toScene) {
    toScene->HideReels(CurrentAspectRatio());
    travelTime -= toScene->GetReelEnterDuration(CurrentAspectRatio());
    // With no scene to leave there is no wait, and the reels enter right after the swap.
    if (fromScene && travelTime > 0) co_await Seconds(travelTime);
    toScene->PlayReelEnter(CurrentAspectRatio());
    co_await Seconds(toScene->GetReelEnterDuration(CurrentAspectRatio()));
    toScene->SnapOn(CurrentAspectRatio());
  }
  EndTransition();
  // If the server is still to answer, PresentationCompleted finishes instead; it recognises this
  // case by the activeTransition that EndTransition has just cleared.
  if (!pendingPresentationComplete) InvokeTransitionComplete();
}

// Shared end of the full animation and of a slam. The sound is unloaded here, so the next
// PrepareTransition that uses it may have to load it again.
void WistoTransitionScene::EndTransition() {
  if (activeTransition && activeTransition->transitionAudio) {
    activeTransition->transitionAudio->StopAll(true);
    activeTransition->transitionAudio->Unload();
  }
  fromScene = toScene = {};
  activeTransition = {};
  EndSlam();
}

// A player in a hurry. What the server has to hear first can't be hurried.

void WistoTransitionScene::BeginSlam() {
  if (!inputDetector) return;
  inputDetector->Initialize();
  inputDetector->Enable(!activeTransition->callPresentationComplete);
  inputDetector->SlamInputReceived.AddUnique(this, &WistoTransitionScene::OnTransitionSlammed);
}

void WistoTransitionScene::EndSlam() {
  if (!inputDetector) return;
  inputDetector->SlamInputReceived.Remove(this, &WistoTransitionScene::OnTransitionSlammed);
  inputDetector->Cleanup();
}

void WistoTransitionScene::OnTransitionSlammed() {
  // The routine must stop first, or it would go on to move reels and call handlers after the slam
  // has finished the transition.
  StopRoutines();
  const auto coming = toScene;
  // Before the swap the old reels are still to be hidden and the handler is still due; after it
  // both have been done.
  if (!std::exchange(sceneSwapInvoked, true)) {
    if (fromScene) fromScene->HideReels(CurrentAspectRatio());
    InvokeSceneSwapReady();
  }
  if (coming) coming->SnapOn(CurrentAspectRatio());
  EndTransition();
  InvokeTransitionComplete();
}

// The server

void WistoTransitionScene::CallPresentationComplete() {
  // Set before sending, since PresentationCompleted does nothing without it, and that is also the
  // path taken when sending fails.
  pendingPresentationComplete = true;
  Refusals().AddUnique(this, &WistoTransitionScene::OnServerError);
  const bool isSent = Guard(*this, "CallPresentationComplete",
                            [] { GameController::Instance()->RequestManager().SendPresentationCompleteRequest(); });
  if (!isSent) PresentationCompleted();
}

void WistoTransitionScene::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) InvokeSceneInitiated();
  if (command == ServerCommands::PresentationComplete) PresentationCompleted();
}

// After a refusal the player goes on as well.
void WistoTransitionScene::OnServerError(const INetworkData& error) {
  if (DataForwarderUtility::TextAt(error, "command") == ServerCommands::PresentationComplete) PresentationCompleted();
}

void WistoTransitionScene::PresentationCompleted() {
  // Whichever comes first, reply, refusal or failed sending, takes the flag; later ones are
  // ignored, as are replies nobody here waited for.
  if (!std::exchange(pendingPresentationComplete, false)) return;
  Refusals().Remove(this, &WistoTransitionScene::OnServerError);
  if (!activeTransition) return InvokeTransitionComplete();
  // The animation is still running, so it will complete by itself; from now on the player may cut
  // it short.
  if (inputDetector) inputDetector->Enable(true);
}

}  // namespace Games::WstVll_5R

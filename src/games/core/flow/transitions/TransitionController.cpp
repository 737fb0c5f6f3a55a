/*
 * Moves a game between two scenes as a chain of callbacks. PrepareForTransition stores the pair,
 * picks a covering animation and preloads; PerformTransition then starts the outro, which leads
 * through OutroComplete, SwapReady, OnTransitionComplete and IntroComplete to
 * FinishTranisitionProcess. The state tells how far the chain has come and refuses new
 * preparations while it runs. Each side's swap time decides whether its scenes change in the
 * middle, or at the start for the new ones and at the end for the old ones.
 */
#include "TransitionController.h"

#include "engine/Contains.h"
#include "games/core/TellEach.h"
#include "games/core/flow/GameController.h"
#include "games/core/steps/ICleanup.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<TransitionController> registeredTransitionController{
    "Games.BZB7.BaseGame.Control.BZB7TransitionController"};

void TransitionController::Describe(Fields& fields) { fields(NAMED(autoDisablePopups)); }

void TransitionController::AddTransitionSettings(Ref<ITransitionScene> transitionScene) {
  if (!transitionScene) return;
  for (const auto& [from, to] : transitionScene->Transitions()) {
    transitionSettings.push_back({from, to, transitionScene});
  }
}

// The first setting that covers the way wins, so the order of registration matters: an entry from
// any scene to \"Bonus\" that was added before one from \"Base\" to \"Bonus\" is used for both.
Ref<ITransitionScene> TransitionController::GetTransitionScene(const std::string& fromSceneName,
                                                               const std::string& toSceneName) const {
  for (const TransitionSetting& setting : transitionSettings) {
    const std::pair way(setting.FromSceneName, setting.ToSceneName);
    if (ITransitionScene::Covers(way, fromSceneName, toSceneName)) return setting.TransitionScene;
  }
  return {};
}

static std::string NameWay(const Ref<IScene>& from, const Ref<IScene>& to) {
  return from && to ? "{" + from->SceneName() + "=>" + to->SceneName() + "}" : "{}";
}

void TransitionController::PrepareForTransition(Ref<IScene> currentScene, Ref<IScene> nextScene,
                                                ScenesOfLocation currentAdditionalScenes,
                                                ScenesOfLocation nextAdditionalScenes) {
  if (TransitionInProgress()) {
    Platform::Log::Error("Attempting to prepare for a transition when one is already in progress\nIn Progress: " +
                         NameWay(fromScene, toScene) + "\nPreparing: " + NameWay(currentScene, nextScene));
    return;
  }
  if (!currentScene || !nextScene) return;
  // The target is the scene the player is in, so a preparation that was still pending is
  // withdrawn.
  if (currentScene->SceneName() == nextScene->SceneName()) {
    state = TransitionState::None;  // the player stays after all
    return;
  }
  // The same pair again keeps the first preparation, and nothing is preloaded twice.
  if (TransitionPending() && fromScene == currentScene && toScene == nextScene) return;
  fromScene = currentScene;
  toScene = nextScene;
  fromAdditionalScenes = std::move(currentAdditionalScenes);
  toAdditionalScenes = std::move(nextAdditionalScenes);
  state = TransitionState::Pending;
  activeTransitionScene = GetTransitionScene(currentScene->SceneName(), nextScene->SceneName());
  if (const auto loading = nextScene.As<IPreloadAssets>()) loading->PreLoadAssets();
  if (!activeTransitionScene) return;
  // This must come before the preloading below: a transition scene may need the two scenes to know
  // which of its animations to load.
  activeTransitionScene->PrepareTransition(currentScene, nextScene);
  if (const auto loading = activeTransitionScene.As<IPreloadAssets>()) loading->PreLoadAssets();
}

void TransitionController::PerformTransition() {
  if (!TransitionPending() || !fromScene || !toScene) return;
  StartingTransition(toScene->SceneName());
  const auto leaving = fromScene.As<IGameScene>();
  if (leaving && leaving->HasControl()) leaving->ReleaseControl(GameControlReason::Transition);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->DisableDash();
  cabinet->SetGameControlledAutoPlay(false, true);
  ICasinoManager::Instance()->EnableCasinoHud(false, false);
  if (autoDisablePopups) ICasinoManager::Instance()->AllowPopups(false, false);

  // Set before anything is shown or played, since the outro may complete inside its own call and
  // OutroComplete moves the state on.
  state = TransitionState::PlayingOutro;
  // A next scene that swaps at the start is shown here, beneath or beside the outro; otherwise
  // PerformSceneSwitch shows it.
  if (!SwapsMidway(&ITransitionScene::ToSceneSwapTime)) ShowNextScenes();
  const auto scene = fromScene.As<ITransitionableScene>();
  const bool isLeaving = scene && Guard(*this, "PerformSceneOutro", [&] {
                           scene->PerformSceneOutro(toScene, {this, &TransitionController::OutroComplete});
                         });
  // Without an outro, or when Guard returns false, nobody else would continue the chain. The test
  // of the state keeps OutroComplete from running twice if the handler was already called.
  if (!isLeaving && state == TransitionState::PlayingOutro) OutroComplete();
}

// Takes the getter for either side, so one test serves both. Without an animation there is no
// start or end to hold on to, and both sides swap together in PerformSceneSwitch.
bool TransitionController::SwapsMidway(SceneSwapTime (ITransitionScene::*time)() const) const {
  return !activeTransitionScene || ((*activeTransitionScene).*time)() == SceneSwapTime::MidTransition;
}

void TransitionController::OutroComplete() {
  state = TransitionState::PreSwapTransitionScene;
  if (activeTransitionScene) {
    activeTransitionScene->ShowScene();
    activeTransitionScene->PerformTransition({this, &TransitionController::SwapReady},
                                             {this, &TransitionController::OnTransitionComplete});
  } else {
    // With nothing to cover the swap, the two reports of an animation are made here, in the same
    // order.
    SwapReady();
    OnTransitionComplete();
  }
}

void TransitionController::SwapReady() {
  state = TransitionState::PerformingSceneSwap;
  PerformSceneSwitch();
  // Only moves on if the state is still that of the swap, so that a step taken meanwhile is not
  // undone.
  if (state == TransitionState::PerformingSceneSwap) state = TransitionState::PostSwapTransitionScene;
}

void TransitionController::PerformSceneSwitch() {
  if (!fromScene || !toScene) return;
  // The old scenes go before the game arrives at its new location, and the new ones are shown
  // after it.
  if (SwapsMidway(&ITransitionScene::FromSceneSwapTime)) HidePreviousScenes();
  GameController::Instance()->ArriveAtNextLocation();
  ICabinetManager::Instance()->DisableDash();
  if (SwapsMidway(&ITransitionScene::ToSceneSwapTime)) ShowNextScenes();
}

void TransitionController::ShowNextScenes() {
  if (!toScene) return;
  ScenesOfLocation coming = {toScene};
  for (const Ref<IScene>& scene : toAdditionalScenes) {
    // What was already visible with the old scene is not shown again. From Base with Meter to
    // Bonus with Meter and Base, only Bonus is told to show.
    if (scene != fromScene && !Contains(fromAdditionalScenes, scene)) coming.push_back(scene);
  }
  TellEach(coming, "ShowScene", [](IScene& scene) { scene.ShowScene(); });
  TellEach(std::vector{toScene.As<ITransitionableScene>()}, "EnterSceneMidTransition",
           [](ITransitionableScene& scene) { scene.EnterSceneMidTransition(); });
}

// A scene that is shown along with the next one, such as the base game behind a bonus, stays.
void TransitionController::HidePreviousScenes() {
  if (!fromScene) return;
  TellEach(std::vector{fromScene.As<ITransitionableScene>()}, "ExitSceneMidTransition",
           [](ITransitionableScene& scene) { scene.ExitSceneMidTransition(); });
  ScenesOfLocation leaving;
  if (Contains(toAdditionalScenes, fromScene)) {
    // The old scene stays visible as a companion of the new one. It moves into this list because
    // ShowNextScenes may run afterwards and must still find it among the scenes already shown.
    fromAdditionalScenes.push_back(std::exchange(fromScene, {}));
  } else {
    leaving.push_back(fromScene);
  }
  for (const Ref<IScene>& scene : fromAdditionalScenes) {
    if (scene != toScene && !Contains(toAdditionalScenes, scene)) leaving.push_back(scene);
  }
  TellEach(leaving, "HideScene", [](IScene& scene) { scene.HideScene(); });
}

void TransitionController::OnTransitionComplete() {
  if (activeTransitionScene) activeTransitionScene->HideScene();
  state = TransitionState::PlayingIntro;
  const auto scene = toScene.As<ITransitionableScene>();
  const bool isComing = scene && Guard(*this, "PerformSceneIntro", [&] {
                          scene->PerformSceneIntro(fromScene, {this, &TransitionController::IntroComplete});
                        });
  // As with the outro, this goes on by itself when no intro runs, and the state prevents a second
  // completion.
  if (!isComing && state == TransitionState::PlayingIntro) IntroComplete();
}

void TransitionController::IntroComplete() {
  const std::string name = toScene ? toScene->SceneName() : "";
  if (name == "Base" || name == "BaseGame") ICasinoManager::Instance()->ShowProgressivePanel(std::nullopt);
  // Cleared before FinishedTransition is told, so that a listener can already prepare the next
  // transition.
  state = TransitionState::None;
  FinishTranisitionProcess();
}

void TransitionController::FinishTranisitionProcess() {
  // Old scenes that stay until the end are hidden now. This has to precede Cleanup and the
  // clearing below, because the swap time is asked of the animation and the scenes to hide are
  // still needed.
  if (!SwapsMidway(&ITransitionScene::FromSceneSwapTime)) HidePreviousScenes();
  if (const auto scene = activeTransitionScene.As<ICleanup>()) scene->Cleanup();
  ICasinoManager::Instance()->PauseTournamentPanelUpdates(false);
  // The members are emptied before the listeners hear of the arrival; clearing them afterwards
  // would wipe out a transition prepared by one of them.
  const Ref<IScene> arrived = std::exchange(toScene, {});
  fromScene = {};
  activeTransitionScene = {};
  if (!arrived) return;
  FinishedTransition(arrived->SceneName());
  const auto game = GameController::Instance();
  const auto scene = arrived.As<IGameScene>();
  // Control comes back through the game if it has none. If the game already has it, only the
  // arrived scene may still have to take it.
  if (!game->HasControl()) {
    game->AddControlReason(GameControlReason::Transition);
  } else if (scene && !scene->HasControl()) {
    scene->TakeControl({GameControlReason::Transition});
  }
}

}  // namespace Games::Shared

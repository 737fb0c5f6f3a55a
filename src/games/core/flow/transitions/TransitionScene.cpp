/*
 * Chooses an animation for the way between two scenes and plays it in a cabinet panel.
 * PrepareTransition sets the pair of scenes on which CurrentTransitionElement bases its choice, so
 * preloading, swap times and playing depend on it until Cleanup clears the pair. ShowScene binds
 * the panel, PerformTransition waits for its power where it is bound, and HideScene releases it.
 */
#include "TransitionScene.h"

#include "base/commands/play/Machines.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

using namespace Integration::CabinetInterface;

static const Registered<TransitionScene> registeredTransitionScene;
static const Registered<TransitionSceneWithData> registeredTransitionSceneWithData;

void TransitionScene::Describe(Fields& fields) {
  fields(NAMED(sceneName, panelLocation, transitionElements, editorObjects, showSceneDelay, hideSceneDelay));
}

void TransitionScene::OnStarted() {
  if (panelLocation != PanelLocations::None) {
    // The content is handed to a remote that has no panel yet; ShowScene binds it when a
    // transition needs the screen.
    panelRemote = ICabinetManager::Instance()->PanelLayoutManager()->RequestUnboundControl();
    std::vector<Ref<SceneObject>> added;  // ways may share what they show
    for (const Ref<ITransitionElement>& element : transitionElements) {
      for (const Ref<SceneObject>& content : element ? element->Content() : std::vector<Ref<SceneObject>>()) {
        if (!content || std::count(added.begin(), added.end(), content)) continue;
        added.push_back(content);
        panelRemote->AddContent(*content);
      }
    }
  }
  Integration::IGameLayer::Instance()->RegisterLoadingScene(*this);
  for (const Ref<SceneObject>& object : editorObjects) {
    if (object) object->SetActive(false);
  }
}

void TransitionScene::OnDestroyed() {
  if (panelRemote) panelRemote->InvalidateRemote(true);
}

void TransitionScene::ShowScene() {
  if (panelRemote) {
    const char* panel = panelLocation == PanelLocations::FrontOfUI ? "Fullscreen_FrontOfUI" : "Fullscreen_BehindUI";
    const auto bound = ICabinetManager::Instance()->PanelLayoutManager()->RequestControl(panel, panelRemote);
    // A refused request leaves the unbound remote in place, and PerformTransition then plays
    // without waiting for a panel.
    if (bound->IsValid()) panelRemote = bound;
  }
  showSceneDelay->PerformDelayAction({});
}

void TransitionScene::HideScene() {
  // The element can only be found while both scenes are set, so HideScene has to run before
  // Cleanup of this scene.
  if (const auto element = CurrentTransitionElement()) element->Cleanup();
  // The remote that comes back from UnBind is kept for the next ShowScene.
  if (panelRemote && panelRemote->IsBound()) panelRemote = panelRemote->UnBind(UnbindBehavior::PowerOff);
  hideSceneDelay->PerformDelayAction({});
}

// The ways and their animations

std::vector<std::pair<std::string, std::string>> TransitionScene::Transitions() const {
  std::vector<std::pair<std::string, std::string>> ways;
  for (const Ref<ITransitionElement>& element : transitionElements) {
    if (element) ways.emplace_back(element->FromScene(), element->ToScene());
  }
  return ways;
}

// The first element that covers the way is taken, so one with an empty side hides more specific
// ones listed after it. Before PrepareTransition and after Cleanup there is none, and the swap
// times fall back to MidTransition.
Ref<ITransitionElement> TransitionScene::CurrentTransitionElement() const {
  if (!CurrentScene || !NextScene) return {};
  for (const Ref<ITransitionElement>& element : transitionElements) {
    if (!element) continue;
    const std::pair way(element->FromScene(), element->ToScene());
    if (Covers(way, CurrentScene->SceneName(), NextScene->SceneName())) return element;
  }
  return {};
}

SceneSwapTime TransitionScene::FromSceneSwapTime() const {
  const auto element = CurrentTransitionElement();
  return element ? element->FromSceneSwapTime() : SceneSwapTime::MidTransition;
}

SceneSwapTime TransitionScene::ToSceneSwapTime() const {
  const auto element = CurrentTransitionElement();
  return element ? element->ToSceneSwapTime() : SceneSwapTime::MidTransition;
}

void TransitionScene::PrepareTransition(Ref<IScene> currentScene, Ref<IScene> nextScene) {
  CurrentScene = currentScene;
  NextScene = nextScene;
}

void TransitionScene::PreLoadAssets() {
  if (const auto element = CurrentTransitionElement()) element->Preload();
}

void TransitionScene::Cleanup() { CurrentScene = NextScene = {}; }

// Without a panel that could cover the screen, the game goes on uncovered.
void TransitionScene::PerformTransition(const Event<>& sceneSwapHandler, const Event<>& transitionCompleteHandler) {
  // The handlers are kept in members because the powered-on callback carries no arguments;
  // PerformCurrentTransition collects them there.
  onSceneSwapReady.Add(sceneSwapHandler);
  onTransitionComplete.Add(transitionCompleteHandler);
  if (panelRemote && panelRemote->IsBound()) {
    panelRemote->AddPoweredOnHandler({this, &TransitionScene::PerformCurrentTransition});
  } else {
    PerformCurrentTransition();
  }
}

void TransitionScene::PerformCurrentTransition() {
  const Event<> sceneSwapReady = onSceneSwapReady.Take(), transitionComplete = onTransitionComplete.Take();
  if (const auto element = CurrentTransitionElement()) return element->Perform(sceneSwapReady, transitionComplete);
  // With no element for this way, both reports are still made, swap first, or the controller would
  // wait forever.
  sceneSwapReady();
  transitionComplete();
}

void TransitionSceneWithData::AllDataForwarded(const std::string& command) {
  // Other commands are ignored; only the machine info makes this scene count as initialized.
  if (command == ServerCommands::GetMachineInfo) OnSceneInitialized(*this);
}

}  // namespace Games::Shared

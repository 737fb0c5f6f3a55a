#include "GameController.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "engine/input/Input.h"
#include "games/core/flow/IOffer.h"
#include "games/core/flow/forwarding/DataForwardingManagerBase.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/media/GameLayerAudio.h"
#include "games/core/rules/GameRulesController.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace Integration;
using namespace Integration::CabinetInterface;

static const Registered<GameController> registeredGameController;

void GameController::Describe(Fields& fields) {
  fields(NAMED(loadedScenesManager, featureNameForwarder, transitionController));
}

// Loading

void GameController::OnCreated() {
  const auto gameLayer = IGameLayer::Instance();
  gameName = gameLayer->LastLoadedGameName();
  gameLayer->RegisterLoadingGame(*this, int(loadedScenesManager->scenesToLoad.size()));
  instance = this;
  requestManager = Make<GameLayerRequestManager>(gameName);
  requestManager->RegisterServerEvents();
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerMessageEvent.Add(this, &GameController::HandleServerMessage);
  if (featureNameForwarder) featureNameForwarder->DataReceived.Add(this, &GameController::ProcessSpinLocation);
  if (transitionController) {
    transitionController->StartingTransition.Add(this, &GameController::HandleStartingTransition);
    transitionController->FinishedTransition.Add(this, &GameController::HandleFinishedTransition);
  }
  const auto panel = ICabinetManager::Instance()->GamePanelManager();
  panel->DisplayModeChanged.Add(this, &GameController::HandleDisplayModeChange);
  LoadOtherScenes();
}

// A game that has failed to open goes without being asked to, and its music may have begun.
void GameController::OnDestroyed() {
  if (!hasFinishedLoading) GameLayerAudio::Grouping().UnloadGroup();
}

// Each scene reports to the game layer by itself, which then hands all of them over.
void GameController::LoadOtherScenes() {
  const Ref<IScene> ownScene = loadedScenesManager->GameControllerScene();
  if (!ownScene) return;
  for (const std::string& name : loadedScenesManager->scenesToLoad) {
    if (name != ownScene->SceneName() && !Scenes::Instance().Load(name)) {
      Platform::Log::Error(gameName + " has no scene " + name);
    }
  }
}

bool GameController::RegisterGameScenes(const std::map<std::string, Ref<IScene>>& gameScenes,
                                        const std::vector<INetworkData>& extraMachineInfoRequestParameters) {
  for (const std::string& name : loadedScenesManager->scenesToLoad) {
    if (gameScenes.contains(name)) continue;
    Platform::Log::Error(fmt::format("{} has a scene {}, whose controller has another \"sceneName\"", gameName, name));
    return false;
  }
  loadedScenesManager->AllScenesLoaded.AddUnique(this, &GameController::HandleAllScenesLoaded);
  loadedScenesManager->RegisterLoadingScenes(gameScenes);
  for (const auto& [name, scene] : gameScenes) {
    if (transitionController) transitionController->AddTransitionSettings(scene.As<ITransitionScene>());
  }
  requestManager->SendMachineInfoRequest(extraMachineInfoRequestParameters);
  return true;
}

void GameController::HandleAllScenesLoaded() {
  loadedScenesManager->AllScenesLoaded.Remove(this, &GameController::HandleAllScenesLoaded);
  loadedScenesManager->HideAllScenes(currentGameName, {currentGameScene.As<IScene>()});
  if (!currentGameScene) SetCurrentGameScene(loadedScenesManager->GameControllerScene().As<IGameScene>());
  ICabinetManager::Instance()->GamePanelManager()->SetFauxBackgroundVisible(true);
  if (const auto loading = currentGameScene.As<IPreloadAssets>()) loading->PreLoadAssets();
  ShowCurrentScene(true);
  hasFinishedLoading = true;
  FinishedLoading(gameName);
  // Not before: a popup that closes over the loading screen would give control to a bonus that has yet to be taken up.
  RegisterGameControlEvents(true);
  TakeControl(GameControlReason::InitialLoad);
}

void GameController::Unload() {
  RegisterGameControlEvents(false);
  ReleaseControl(GameControlReason::Unload);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetGameControlledAutoPlay(std::nullopt, false);
  GameLayerAudio::Grouping().UnloadGroup();
  SetCurrentGameScene({});
  nextScene = {};
  loadedScenesManager->AllScenesUnloadedEvent.AddUnique(this, &GameController::HandleAllScenesUnloaded);
  loadedScenesManager->UnloadAllScenes();
  cabinet->GamePanelManager()->SetFauxBackgroundVisible(false);
}

void GameController::HandleAllScenesUnloaded() {
  loadedScenesManager->AllScenesUnloadedEvent.Remove(this, &GameController::HandleAllScenesUnloaded);
  const Ref<IScene> ownScene = loadedScenesManager->GameControllerScene();
  AllScenesUnloaded(ownScene ? ownScene->SceneName() : "");
}

void GameController::HandleDisplayModeChange(GamePanelDisplayMode displayMode, DisplayModeChangeBehavior) {
  const bool fullScreen = displayMode == GamePanelDisplayMode::AllHudHidden;
  ICabinetManager::Instance()->GamePanelManager()->SetFauxBackgroundVisible(!fullScreen);
}

// Playing

void GameController::HandleServerMessage(const INetworkData& message) {
  if (requestManager->IsMeant(message)) DataForwardingManagerBase::ForwardToAll(message);
}

bool GameController::AwaitsPlay() const {
  const auto playable = currentGameScene.As<IPlayableGameScene>();
  return playable && !IsLeavingScene() && playable->AwaitsPlay();
}

// He would pay for a spin that he doesn't see, and the server take it for an answer to what the last one has brought.
bool GameController::PerformPlay(const DashConfiguration& bet, bool useFreeMinBet) {
  if (!AwaitsPlay() || !currentGameScene.As<IPlayableGameScene>()->PerformPlay()) return false;
  requestManager->SendWager(bet, useFreeMinBet);
  return true;
}

static bool CanSpin() {
  const auto dash = ICabinetManager::Instance()->DashButtons();
  return dash && std::ranges::all_of(dash->GetButtons(DashButtonType::Spin),
                                     [](const Ref<IDashButton>& button) { return button->Enabled(); });
}

// A watchdog for deadlocks. A reply, or the game itself, may lack what a part of it waits for. In a feature the player
// would be locked in, and at home he could neither spin nor leave. Whatever he does there, the server soon hears of it,
// or he taps in vain.
void GameController::LeaveDeadEnd() {
  constexpr int taps = 5;
  constexpr double seconds = 60;  // from one request to the next; the longest presentations take 20
  const bool isLockedIn = hasControl && !GameRulesController::AnyShowing() && !(AllowGameExit() && CanSpin());
  if (!isLockedIn || requestManager->HasTalked()) tapsInVain = 0;
  if (!isLockedIn || !Input::Pressed()) return;
  if (tapsInVain++ == 0) firstTapInVain = Clock::Now();
  if (tapsInVain < taps || Clock::Now() < firstTapInVain + seconds) return;
  tapsInVain = 0;
  if (!IOffer::AllWaiting().empty()) return;
  Platform::Log::Error(fmt::format("{} does not go on from {}", gameName, currentGameName));
  GameLayerRequestManager::TakeForRefused(ServerCommands::GetSpinResult);
}

void GameController::HandleScenePlayElementsComplete() {
  AllPlayElementsFinished();
  TransitionToNextLocation();
}

// Locations and their scenes

std::vector<Ref<IScene>> GameController::GetAdditionalScenesForGame(const std::string& location) const {
  return loadedScenesManager->GetAdditionalScenes(location);
}

bool GameController::IsIn(const IScene& scene) const {
  const auto current = currentGameScene.As<IScene>();
  return (current ? current : loadedScenesManager->GameControllerScene()).Get() == &scene;
}

void GameController::SetCurrentGameScene(Ref<IGameScene> scene) {
  if (scene == currentGameScene) return;
  if (currentGameScene) {
    currentGameScene->AllPlayElementsFinished.Remove(this, &GameController::HandleScenePlayElementsComplete);
    currentGameScene->TakingControl.Remove(this, &GameController::InvokeSceneControlChanged);
    currentGameScene->ReleasingControl.Remove(this, &GameController::InvokeSceneControlChanged);
  }
  currentGameScene = scene;
  if (!scene) return;
  scene->AllPlayElementsFinished.Add(this, &GameController::HandleScenePlayElementsComplete);
  scene->TakingControl.Add(this, &GameController::InvokeSceneControlChanged);
  scene->ReleasingControl.Add(this, &GameController::InvokeSceneControlChanged);
}

void GameController::ProcessSpinLocation(const GameLocationData& location) {
  SetGameLocation(location.CurrentLocation, location.NextLocation);
}

// A feature without a scene of its own plays where the player is. A location that the game does not have is a damaged
// one. Then he stays, too, for nowhere else a spin would end.
void GameController::SetGameLocation(const std::string& currentLocation, const std::string& nextLocation) {
  if (const auto scene = loadedScenesManager->GetScene(currentLocation).As<IGameScene>()) {
    currentGameName = currentLocation;
    SetCurrentGameScene(scene);
  } else if (loadedScenesManager->Knows(currentLocation)) {
    currentGameName = currentLocation;
  }
  const Ref<IScene> next = loadedScenesManager->GetScene(nextLocation);
  const bool isKnown = loadedScenesManager->Knows(nextLocation);
  if (!isKnown && !nextLocation.empty()) Platform::Log::Error(gameName + " has no scene for " + nextLocation);
  nextGameName = isKnown ? nextLocation : currentGameName;
  nextScene = next ? next : currentGameScene.As<IScene>();
  PrepareTransition();
}

// A quick player hears where a bonus leads before its scene has quite come in. Then this waits until it has.
void GameController::PrepareTransition() {
  if (!transitionController || transitionController->TransitionInProgress()) return;
  const auto currentScene = currentGameScene.As<IScene>();
  if (!currentScene || !nextScene.As<IGameScene>()) return;
  if (currentScene == nextScene && !transitionController->TransitionPending()) return;
  transitionController->PrepareForTransition(currentScene, nextScene, GetAdditionalScenesForGame(currentGameName),
                                             GetAdditionalScenesForGame(nextGameName));
}

void GameController::HandleFinishedTransition(const std::string& sceneName) {
  PrepareTransition();
  FinishedTransition(sceneName);
}

// At home the game goes on even when it does not hear where to. From anywhere else nobody would let the player out.
bool GameController::CanFollow(const INetworkData& spin) const {
  const auto here = currentGameScene.As<IScene>();
  if (!here || !featureNameForwarder) return true;
  const auto reads = [](const DataForwardingSetting& setting) {
    return setting.Command == ServerCommands::GetSpinResult;
  };
  if (std::ranges::none_of(featureNameForwarder->ForwarderSettings(), reads)) return true;  // its own flows lead on
  const auto home = loadedScenesManager->GetScene(featureNameForwarder->defaultFeature);
  const auto knows = [&](const char* field) {
    return loadedScenesManager->Knows(featureNameForwarder->PlaceIn(spin, field));
  };
  return !home || here == home || (knows("Location") && knows("NextLocation"));
}

void GameController::ShowCurrentScene(bool show) {
  const auto scene = currentGameScene.As<IScene>();
  if (!scene) return;
  const auto showOrHide = [&](const Ref<IScene>& each) { show ? each->ShowScene() : each->HideScene(); };
  showOrHide(scene);
  for (const auto& each : GetAdditionalScenesForGame(scene->SceneName())) showOrHide(each);
}

static Routine GoOnAfterArrival(GameController& game) {
  co_await Until([&] { return !game.transitionController->TransitionInProgress(); });
  game.TransitionToNextLocation();
}

// A quick player may have ended a bonus before its scene has quite come in. It goes when it has.
bool GameController::TransitionToNextLocation() {
  const auto currentScene = currentGameScene.As<IScene>();
  if (!currentScene || !nextScene || currentScene == nextScene) {
    if (currentGameName != nextGameName) SwapAdditionalScenes();
    return false;
  }
  if (transitionController && transitionController->TransitionPending()) {
    SetCurrentGameScene(nextScene.As<IGameScene>());
    transitionController->PerformTransition();
  } else if (transitionController && transitionController->TransitionInProgress()) {
    StartRoutine(GoOnAfterArrival(*this));
  } else {
    SwapScenes();
  }
  return true;
}

void GameController::LeadOn(const std::string& location) {
  if (!featureNameForwarder || currentGameScene.As<IScene>() != nextScene) return;
  featureNameForwarder->OnGameLocationChanged({nextGameName, nextGameName, location});
}

bool GameController::LeadsHome() const {
  return featureNameForwarder && nextGameName == featureNameForwarder->defaultFeature;
}

void GameController::ArriveAtNextLocation() {
  if (const auto locations = GameLocationManager::Instance()) locations->MoveToNextLocation();
  if (!LeadsHome() || requestManager->PresentationReported()) return;
  Guard(*this, "report", [&] { requestManager->SendPresentationCompleteRequest(); });
}

void GameController::SwapScenes() {
  const std::string location = nextGameName;
  const Ref<IScene> scene = nextScene;
  ShowCurrentScene(false);
  for (const auto& each : GetAdditionalScenesForGame(currentGameName)) each->HideScene();
  SetCurrentGameScene(scene.As<IGameScene>());
  ArriveAtNextLocation();
  scene->ShowScene();
  for (const auto& each : GetAdditionalScenesForGame(location)) each->ShowScene();
  currentGameName = location;
  if (currentGameScene) currentGameScene->TakeControl({GameControlReason::Transition});
}

// The same scene shows another location, such as free games in the base game, with other scenes around it.
void GameController::SwapAdditionalScenes() {
  const std::string location = nextGameName;
  const auto before = GetAdditionalScenesForGame(currentGameName);
  const auto after = GetAdditionalScenesForGame(location);
  const auto isIn = [](const Ref<IScene>& scene, const auto& list) {
    return std::count(list.begin(), list.end(), scene);
  };
  ArriveAtNextLocation();
  for (const auto& scene : before) {
    if (!isIn(scene, after)) scene->HideScene();
  }
  for (const auto& scene : after) {
    if (!isIn(scene, before)) scene->ShowScene();
  }
  currentGameName = location;
}

// Control

bool GameController::SceneHasControl() const {
  return hasControl && currentGameScene && currentGameScene->HasControl();
}

bool GameController::IsLeavingScene() const {
  return transitionController &&
         (transitionController->TransitionPending() || transitionController->TransitionInProgress());
}

bool GameController::AllowGameExit() const {
  if (GameRulesController::AnyShowing()) return false;  // they close first
  return !IsLeavingScene() && (!currentGameScene || currentGameScene->AllowGameExit());
}

void GameController::RegisterGameControlEvents(bool registering) {
  const auto set = [&](Event<>& event, void (GameController::*handler)()) {
    event.Remove(this, handler);
    if (registering) event.Add(this, handler);
  };
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  set(gameServer->ServerDisconnectedEvent, &GameController::HandleServerDisconnected);
  set(gameServer->ServerReadyEvent, &GameController::HandleServerReady);
  set(ICasinoManager::Instance()->PopupOpenedEvent, &GameController::HandlePopupOpened);
  set(ICasinoManager::Instance()->PopupQueueFinishedEvent, &GameController::HandlePopupQueueFinished);
}

bool GameController::ControlAvailable() const {
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  return gameServer->Is(ServerProxyState::Ready) && !ICasinoManager::Instance()->PopupActive();
}

void GameController::TakeControl(GameControlReason reason) {
  AddControlReason(reason);
  TakeControl(std::vector(pendingControlReasons));
  if (hasControl) pendingControlReasons.clear();
}

void GameController::TakeControl(const std::vector<GameControlReason>& reasons) {
  if (hasControl || !ControlAvailable()) return;
  const auto cabinet = ICabinetManager::Instance();
  const auto isOnTheWay = [this] { return transitionController && transitionController->TransitionInProgress(); };
  if (isOnTheWay()) {
    // The scene that comes takes control at the end of the way.
    cabinet->SetGameControlledAutoPlay(false, false);
    cabinet->DisableDash();
    ICasinoManager::Instance()->EnableCasinoHud(false, false);
  } else {
    const bool playsOn = !currentGameScene || currentGameScene.As<IPlayableGameScene>();
    cabinet->SetGameControlledAutoPlay(playsOn ? std::nullopt : std::optional(false), false);  // as on the way there
    // A scene may pass the player on to another, which then takes control: here, if it has come in already.
    Ref<IGameScene> scene;
    for (auto why = reasons; scene != currentGameScene && !isOnTheWay(); why = {GameControlReason::Transition}) {
      scene = currentGameScene;
      if (scene && !scene->HasControl()) scene->TakeControl(why);
    }
  }
  hasControl = true;
  const bool isFirst = std::count(reasons.begin(), reasons.end(), GameControlReason::InitialLoad) > 0;
  TakingControl(gameName, isFirst);
  // It has opened where the last spin was played, because something was saved there. Where nothing of that goes on, the
  // player follows the spin.
  const auto playable = currentGameScene.As<IPlayableGameScene>();
  const bool isPending = transitionController && transitionController->TransitionPending();
  if (isFirst && isPending && playable && playable->AwaitsPlay()) TransitionToNextLocation();
}

void GameController::ReleaseControl(GameControlReason reason) {
  if (hasControl) {
    if (currentGameScene && currentGameScene->HasControl()) currentGameScene->ReleaseControl(reason);
    hasControl = false;
    ReleasingControl(gameName);
  }
  if (reason != GameControlReason::Unload) return;
  const auto panel = ICabinetManager::Instance()->GamePanelManager();
  panel->ChangeDisplayMode(GamePanelDisplayMode::Default, DisplayModeChangeBehavior::Instant);
}

}  // namespace Games::Shared

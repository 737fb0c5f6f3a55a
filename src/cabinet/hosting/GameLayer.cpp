#include "GameLayer.h"

#include "base/TakeValue.h"
#include "integration/INetworkManager.h"
#include "integration/bundles/IAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/games/IAvailableGames.h"
#include "network/requests/game/ReturnToLobby.h"
#include "platform/Log.h"

namespace Vorq::Cabinet {

using namespace Integration;
using CabinetInterface::ICabinetManager;

static constexpr int framesForScenes = 10;      // each brings in others on the frame after its own
static constexpr float secondsOfPatience = 30;  // the timeout: enough to lose the connection and find it again

void GameLayer::OnCreated() {
  Component::OnCreated();
  Scenes::Instance().SceneLoaded.Add(this, &GameLayer::SceneLoadedHandler);
  Scenes::Instance().SceneUnloaded.Add(this, &GameLayer::SceneUnloadedHandler);
}

bool GameLayer::Preload(const std::string& availableGame) { return Begin(availableGame, {}, true); }

bool GameLayer::Load(const std::string& availableGame, const std::vector<INetworkData>& extraMachineInfoRequestParams) {
  return Begin(availableGame, extraMachineInfoRequestParams, false);
}

bool GameLayer::Begin(const std::string& availableGame, const std::vector<INetworkData>& parameters, bool preload) {
  if (state == State::Loaded && gameController->GameName() == availableGame) {
    FinishedLoading(availableGame);
    return true;
  }
  if (state != State::Idle) return false;
  const AvailableGame* game = IAvailableGames::Instance()->Find(availableGame);
  if (!game) {
    ErrorLoading(availableGame);
    return false;
  }
  state = State::Loading;
  isPreload = preload;
  machineInfoParameters = parameters;
  expectedScenes = -1;
  hasAllScenes = false;
  sceneControllers.clear();
  loadedScenes.clear();
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerMessageEvent.AddUnique(this, &GameLayer::ServerMessageHandler);
  gameServer->ServerErrorEvent.AddUnique(this, &GameLayer::ServerErrorHandler);
  if (lastLoadedGameName == availableGame) {
    AssetBundlesDownloaded(availableGame, true);
    return true;
  }
  const AvailableGame* last = IAvailableGames::Instance()->Find(lastLoadedGameName);
  const std::vector<std::string> oldBundles = last ? last->AssetBundles : std::vector<std::string>();
  lastLoadedGameName = availableGame;
  ICabinetManager::Instance()->GamePanelManager()->SetCurrentGame(availableGame);
  IAssetBundleManager::Instance()->CrossLoadAssetBundleGroup(availableGame, game->AssetBundles, oldBundles,
                                                             {this, &GameLayer::AssetBundlesDownloaded});
  return true;
}

void GameLayer::AssetBundlesDownloaded(const std::string& availableGameName, bool success) {
  if (!success) return FailLoading(availableGameName);
  if (isPreload) {
    state = State::Idle;
    return FinishedLoading(availableGameName);
  }
  const AvailableGame* game = IAvailableGames::Instance()->Find(availableGameName);
  if (!game || !Scenes::Instance().Load(game->MainScene)) return FailLoading(availableGameName);
  mainScene = game->MainScene;
  loadedScenes = {mainScene};
  patience.Stop();
  patience = StartRoutine(GiveUpInTime(availableGameName));
}

// The scenes of a damaged game never report in, or never get ready, and the answer of the server may get lost. Nobody
// is to sit in front of a loading screen for ever.
Routine GameLayer::GiveUpInTime(std::string availableGameName) {
  for (int frame = 0; frame < framesForScenes && !hasAllScenes; ++frame) co_await NextFrame();
  if (hasAllScenes) co_await Seconds(secondsOfPatience);
  FailLoading(availableGameName);
}

void GameLayer::ServerMessageHandler(const INetworkData& message) {
  if (TextOf(message["command"]) != ServerCommands::GetMachineInfo) return;
  if (Loading() && TextOf(message["data"]["machineId"]) == lastLoadedGameName) {
    patience.Stop();
    patience = StartRoutine(GiveUpInTime(lastLoadedGameName));
  }
  // Casino and server believe the player to be in a game that was given up meanwhile. This leads them back to the
  // lobby.
  if (state == State::Idle) INetworkManager::Send(ReturnToLobby());
}

void GameLayer::ServerErrorHandler(const INetworkData& message) {
  if (Loading() && TextOf(message["command"]) == ServerCommands::GetMachineInfo) FailLoading(lastLoadedGameName);
}

void GameLayer::FailLoading(const std::string& availableGameName) {
  patience.Stop();
  state = State::Idle;
  gameController = nullptr;
  sceneControllers.clear();
  UnloadScenes();
  Unload();
  Platform::Log::Error("ERROR LOADING " + availableGameName);
  ErrorLoading(availableGameName);
}

// Controller and scenes come in any order.
bool GameLayer::RegisterLoadingGame(IGameController& loadingGameLayer, int expectedGameLayers) {
  if (!Loading()) return false;
  gameController = &loadingGameLayer;
  expectedScenes = expectedGameLayers;
  gameController->FinishedLoading.Add(this, &GameLayer::GameFinishedLoadingHandler);
  return HandOverScenes();
}

bool GameLayer::RegisterLoadingScene(IScene& loadingGameLayer) {
  if (!Loading()) return false;
  sceneControllers[loadingGameLayer.SceneName()] = &loadingGameLayer;
  return HandOverScenes();
}

bool GameLayer::HandOverScenes() {
  if (static_cast<int>(sceneControllers.size()) != expectedScenes) return true;  // one more than awaited does no harm
  hasAllScenes = gameController->RegisterGameScenes(sceneControllers, machineInfoParameters);
  return hasAllScenes;
}

void GameLayer::GameFinishedLoadingHandler(const std::string& gameName) {
  if (!gameController || gameName != gameController->GameName()) return;
  gameController->FinishedLoading.Remove(this, &GameLayer::GameFinishedLoadingHandler);
  patience.Stop();
  state = State::Loaded;
  ListenToGame(true);
  machineInfoParameters.clear();
  FinishedLoading(gameName);
}

void GameLayer::ListenToGame(bool listen) {
  const auto change = [&](auto& event, auto method) {
    if (listen) {
      event.Add(this, method);
    } else {
      event.Remove(this, method);
    }
  };
  change(gameController->AllPlayElementsFinished, &GameLayer::AllPlayElementsFinishedHandler);
  change(gameController->FinishedTransition, &GameLayer::FinishedTransitionHandler);
  change(gameController->StartingTransition, &GameLayer::StartingTransitionHandler);
  change(gameController->TakingControl, &GameLayer::TakingControlHandler);
  change(gameController->ReleasingControl, &GameLayer::ReleasingControlHandler);
}

bool GameLayer::Unload() {
  if (Loading() || Unloading()) return false;
  if (!Loaded()) {
    const std::string name = lastLoadedGameName;
    UnloadDamagedBundles();
    FinishedUnloading(name);
    return true;
  }
  state = State::Unloading;
  ListenToGame(false);
  const auto controller = std::exchange(gameController, nullptr);
  controller->AllScenesUnloaded.Add(this, &GameLayer::AllScenesUnloadedHandler);
  // One that fails says nothing, and no other game could be opened.
  if (!Guard(*this, "Unload", [&] { controller->Unload(); })) UnloadScenes();
  ICabinetManager::Instance()->ClearDashController();
  return true;
}

// The scene that holds the controller, and what that has left behind.
void GameLayer::UnloadScenes() {
  for (const std::string& scene : std::exchange(loadedScenes, {})) Scenes::Instance().Unload(scene);
}

void GameLayer::SceneLoadedHandler(const std::string& sceneName) {
  if (Loading() && sceneName != mainScene) loadedScenes.push_back(sceneName);
}

void GameLayer::SceneUnloadedHandler(const std::string& sceneName) {
  if (!Unloading() || sceneName != mainScene) return;
  sceneControllers.clear();
  state = State::Idle;
  FinishedUnloading(lastLoadedGameName);
}

// After a download that broke off, the next load begins afresh.
void GameLayer::UnloadDamagedBundles() {
  const AvailableGame* game = IAvailableGames::Instance()->Find(lastLoadedGameName);
  if (!game) return;
  const auto isMissing = [](const std::string& bundle) {
    return IAssetBundleManager::Instance()->GetAssetBundleStatus(bundle) >= AssetBundleStatus::RequiresDownload;
  };
  const std::vector<std::string> bundles = game->AssetBundles;
  if (std::none_of(bundles.begin(), bundles.end(), isMissing)) return;
  for (const std::string& bundle : bundles) {
    if (!isMissing(bundle)) IAssetBundleManager::Instance()->UnloadAssetBundle(bundle);
  }
  lastLoadedGameName.clear();
}

bool GameLayer::AreAssetsAvailable(const std::string& availableGame) const {
  const AvailableGame* game = IAvailableGames::Instance()->Find(availableGame);
  return game && std::all_of(game->AssetBundles.begin(), game->AssetBundles.end(), [](const std::string& bundle) {
           const AssetBundleStatus status = IAssetBundleManager::Instance()->GetAssetBundleStatus(bundle);
           return status == AssetBundleStatus::Loaded || status == AssetBundleStatus::Cached;
         });
}

void GameLayer::ShowCurrentScene(bool show) {
  if (Loaded()) gameController->ShowCurrentScene(show);
}

}  // namespace Vorq::Cabinet

#include "CasinoAssetBundleManager.h"

#include "CasinoAssetBundles.h"
#include "integration/games/IGameLayer.h"
#include "platform/Log.h"

namespace Vorq::Network {

using namespace Integration;

static const Registered<CasinoAssetBundleManager> registeredCasinoAssetBundleManager;

static constexpr size_t maximumOpenBackgroundDownloads = 12;

void CasinoAssetBundleManager::OnCreated() {
  Component::OnCreated();
  if (const auto games = IGameLayer::Instance()) {
    games->FinishedUnloading.Add(this, &CasinoAssetBundleManager::GameUnloadedHandler);
  }
}

AssetBundleStatus CasinoAssetBundleManager::CheckBundleLoadedStatus(const std::string& bundleId) const {
  if (bundleId == CasinoAssetBundles::Application) return AssetBundleStatus::Loaded;
  if (immediateLoads.contains(bundleId)) return AssetBundleStatus::Loading;
  return IAssetBundleManager::Instance()->GetAssetBundleStatus(bundleId);
}

void CasinoAssetBundleManager::ImmediatelyLoadAssetBundle(const std::string& bundleId) {
  const bool isLoaded = IsAssetBundleLoaded(bundleId);
  if (!immediateLoads.insert(bundleId).second) return;
  if (isLoaded) return ItemLoadedHandler(bundleId, true);
  if (backgroundLoads.contains(bundleId)) return;  // it is on its way
  IAssetBundleManager::Instance()->LoadAssetBundle(bundleId, {this, &CasinoAssetBundleManager::ItemLoadedHandler});
}

// Who waits for the background hears of a bundle even when somebody else needed it at once, and the other way round.
void CasinoAssetBundleManager::ItemLoadedHandler(const std::string& bundleId, bool success) {
  const bool wasNeeded = immediateLoads.erase(bundleId) > 0;
  const bool wasWaiting = std::erase(remainingBackgroundItems, bundleId) > 0;
  const bool wasInBackground = backgroundLoads.erase(bundleId) > 0 || wasWaiting;
  if (wasInBackground && !success) StartRoutine(LoadInBackgroundAgain(bundleId));
  LoadNextInBackground();
  if (wasNeeded) ImmediateAssetBundleLoadCompleteEvent(bundleId, success);
  if (wasInBackground) BackgroundAssetBundleLoadCompleteEvent(bundleId, success);
}

// Without it something in the lobby would stay a placeholder.
Routine CasinoAssetBundleManager::LoadInBackgroundAgain(std::string bundleId) {
  co_await RealSeconds(30);
  if (IsAssetBundleLoaded(bundleId)) BackgroundAssetBundleLoadCompleteEvent(bundleId, true);
  AddAssetBundleToBackgroundLoadQueue(bundleId);
}

void CasinoAssetBundleManager::UnloadAssetBundle(const std::string& bundleId) {
  const auto& waiting = remainingBackgroundItems;
  const bool isWanted = std::find(waiting.begin(), waiting.end(), bundleId) != waiting.end();
  if (!isWanted && IsAssetBundleLoaded(bundleId)) IAssetBundleManager::Instance()->UnloadAssetBundle(bundleId);
}

// What was asked for before, such as the tiles of the lobby, comes first.
void CasinoAssetBundleManager::StartBackgroundLoadQueue() {
  if (std::exchange(backgroundLoadsStarted, true)) return;
  for (const std::string& bundleId : CasinoAssetBundles::BackgroundAssetBundleIds) {
    AddAssetBundleToBackgroundLoadQueue(bundleId);
  }
  LoadNextInBackground();
}

void CasinoAssetBundleManager::AddAssetBundleToBackgroundLoadQueue(const std::string& bundleId) {
  const AssetBundleStatus status = CheckBundleLoadedStatus(bundleId);
  if (status == AssetBundleStatus::Unknown || status == AssetBundleStatus::Loaded) return;
  auto& waiting = remainingBackgroundItems;
  if (std::find(waiting.begin(), waiting.end(), bundleId) == waiting.end()) waiting.push_back(bundleId);
  LoadNextInBackground();
}

// What the player waits for goes first.
void CasinoAssetBundleManager::LoadNextInBackground() {
  while (backgroundLoadsStarted && immediateLoads.empty() && !remainingBackgroundItems.empty() &&
         backgroundLoads.size() < maximumOpenBackgroundDownloads) {
    const std::string next = remainingBackgroundItems.front();
    remainingBackgroundItems.erase(remainingBackgroundItems.begin());
    if (!backgroundLoads.insert(next).second) continue;
    IAssetBundleManager::Instance()->LoadAssetBundle(next, {this, &CasinoAssetBundleManager::ItemLoadedHandler});
  }
}

void CasinoAssetBundleManager::LoadRequiredInGameAssets() {
  requiredInGameAssetsLoaded = false;
  IAssetBundleManager::Instance()->LoadAssetBundleGroup(
      "InGameAssetBundleGroup",
      {"casino_progressivejackpots_gmj", "casino_progressivejackpots_pellamjackpots",
       "casino_progressivejackpots_highroller", "casino_progressivejackpots_flambrel",
       "casino_progressivejackpots_luxomirrespins", "casino_progressivejackpots_gvr",
       "casino_progressivejackpots_quarrojackpots", CasinoAssetBundles::WinEvents},
      {this, &CasinoAssetBundleManager::InGameAssetsLoadedHandler});
}

void CasinoAssetBundleManager::InGameAssetsLoadedHandler(const std::string&, bool success) {
  requiredInGameAssetsLoaded = success;
  if (!success) StartRoutine(LoadInGameAssetsAgain());
}

Routine CasinoAssetBundleManager::LoadInGameAssetsAgain() {
  co_await RealSeconds(1);
  LoadRequiredInGameAssets();
}

void CasinoAssetBundleManager::CheckIfGameAssetsShouldBeRetained(const std::string& gameId) {
  const auto games = IGameLayer::Instance();
  if (games->Loaded() && games->GameName() == gameId) retainInGameAssetsOnNextGameUnload = true;
}

void CasinoAssetBundleManager::GameUnloadedHandler(const std::string& gameId) {
  const std::string bundle = CasinoAssetBundles::GetGameUnlockedBundleId(gameId);
  const bool isRetained = std::exchange(retainInGameAssetsOnNextGameUnload, false);
  // The game has brought its tile along. The lobby may show that, though its own load still has to wait.
  const std::string tile = CasinoAssetBundles::GetGameLobbyBundleId(gameId);
  if (std::erase(remainingBackgroundItems, tile) > 0 && backgroundLoads.insert(tile).second) {
    IAssetBundleManager::Instance()->LoadAssetBundle(tile, {this, &CasinoAssetBundleManager::ItemLoadedHandler});
  }
  if (!isRetained && bundle != CasinoAssetBundles::GamesClassicRoom) UnloadAssetBundle(bundle);
}

static Ref<const Bundle> FindBundle(const std::string& bundleId) {
  if (bundleId == CasinoAssetBundles::Application) return Bundle::Loaded(bundleId);
  return IAssetBundleManager::Instance()->FetchAssetBundle(bundleId);
}

bool CasinoAssetBundleManager::CheckBundleForPrefabPresence(const std::string& bundleId,
                                                            const std::string& prefabName) const {
  const auto bundle = FindBundle(bundleId);
  return bundle && bundle->Contains(prefabName);
}

Ref<SceneObject> CasinoAssetBundleManager::LoadPrefabFromBundle(const AssetData& assetData) const {
  const auto& [bundleId, prefabName] = assetData;
  const auto bundle = FindBundle(bundleId);
  const Ref<SceneObject> prefab = bundle ? bundle->Template(prefabName) : Ref<SceneObject>();
  if (!bundle) {
    Platform::Log::Error("Attempting to access content of AssetBundle: " + bundleId +
                         ", with status: AssetBundleStatus." + std::string(NameOf(CheckBundleLoadedStatus(bundleId))));
  } else if (!prefab) {
    Platform::Log::Error("Prefab: " + prefabName + " not found in AssetBundle: " + bundleId);
  }
  return prefab;
}

}  // namespace Vorq::Network

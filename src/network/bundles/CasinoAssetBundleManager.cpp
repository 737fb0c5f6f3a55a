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
  remainingBackgroundItems = CasinoAssetBundles::BackgroundAssetBundleIds;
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
  if (IsAssetBundleLoaded(bundleId)) return ImmediateItemLoadedHandler(bundleId, true);
  if (!immediateLoads.insert(bundleId).second) return;
  IAssetBundleManager::Instance()->LoadAssetBundle(bundleId,
                                                   {this, &CasinoAssetBundleManager::ImmediateItemLoadedHandler});
}

void CasinoAssetBundleManager::ImmediateItemLoadedHandler(const std::string& bundleId, bool success) {
  immediateLoads.erase(bundleId);
  std::erase(remainingBackgroundItems, bundleId);
  ImmediateAssetBundleLoadCompleteEvent(bundleId, success);
  LoadNextInBackground();
}

void CasinoAssetBundleManager::UnloadAssetBundle(const std::string& bundleId) {
  const auto& waiting = remainingBackgroundItems;
  const bool isWanted = std::find(waiting.begin(), waiting.end(), bundleId) != waiting.end();
  if (!isWanted && IsAssetBundleLoaded(bundleId)) IAssetBundleManager::Instance()->UnloadAssetBundle(bundleId);
}

void CasinoAssetBundleManager::StartBackgroundLoadQueue() {
  backgroundLoadsStarted = true;
  LoadNextInBackground();
}

void CasinoAssetBundleManager::AddAssetBundleToBackgroundLoadQueue(const std::string& bundleId) {
  const AssetBundleStatus status = CheckBundleLoadedStatus(bundleId);
  if (status < AssetBundleStatus::Cached) return;
  auto& waiting = remainingBackgroundItems;
  if (std::find(waiting.begin(), waiting.end(), bundleId) == waiting.end()) waiting.push_back(bundleId);
}

// What the player waits for goes first.
void CasinoAssetBundleManager::LoadNextInBackground() {
  while (backgroundLoadsStarted && immediateLoads.empty() && !remainingBackgroundItems.empty() &&
         backgroundLoads.size() < maximumOpenBackgroundDownloads) {
    const std::string next = remainingBackgroundItems.front();
    remainingBackgroundItems.erase(remainingBackgroundItems.begin());
    if (!backgroundLoads.insert(next).second) continue;
    IAssetBundleManager::Instance()->LoadAssetBundle(next,
                                                     {this, &CasinoAssetBundleManager::BackgroundItemLoadedHandler});
  }
}

void CasinoAssetBundleManager::BackgroundItemLoadedHandler(const std::string& bundleId, bool success) {
  backgroundLoads.erase(bundleId);
  BackgroundAssetBundleLoadCompleteEvent(bundleId, success);
  LoadNextInBackground();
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

#pragma once

#include <set>

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Network {

class CasinoAssetBundleManager : public Component, public virtual Integration::ICasinoAssetBundleManager {
 public:
  Integration::AssetBundleStatus CheckBundleLoadedStatus(const std::string& bundleId) const override;
  void ImmediatelyLoadAssetBundle(const std::string& bundleId) override;
  void UnloadAssetBundle(const std::string& bundleId) override;
  void StartBackgroundLoadQueue() override;
  void AddAssetBundleToBackgroundLoadQueue(const std::string& bundleId) override;
  void LoadRequiredInGameAssets() override;
  bool RequiredInGameAssetsLoaded() const override { return requiredInGameAssetsLoaded; }
  void CheckIfGameAssetsShouldBeRetained(const std::string& gameId) override;
  bool CheckBundleForPrefabPresence(const std::string& bundleId, const std::string& prefabName) const override;
  Ref<SceneObject> LoadPrefabFromBundle(const Integration::AssetData& assetData) const override;

 protected:
  void OnCreated() override;

 private:
  void LoadNextInBackground();
  void ItemLoadedHandler(const std::string& bundleId, bool success);
  Routine LoadInBackgroundAgain(std::string bundleId);
  void InGameAssetsLoadedHandler(const std::string& groupName, bool success);
  Routine LoadInGameAssetsAgain();
  void GameUnloadedHandler(const std::string& gameId);

  std::set<std::string> immediateLoads;               // somebody waits for them
  std::vector<std::string> remainingBackgroundItems;  // not asked for yet
  std::set<std::string> backgroundLoads;              // under way
  bool backgroundLoadsStarted = false;
  bool requiredInGameAssetsLoaded = false;
  bool retainInGameAssetsOnNextGameUnload = false;
};

}  // namespace Vorq::Network

#pragma once

#include "engine/Engine.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

// Stands in for the content server: the bundles that are in memory are those of the casino, unless one is held back.
class ContentBundles : public Object, public virtual Integration::ICasinoAssetBundleManager {
 public:
  Integration::AssetBundleStatus CheckBundleLoadedStatus(const std::string& bundleId) const override {
    using enum Integration::AssetBundleStatus;
    return bundleId != heldBack && Bundle::Loaded(bundleId) ? Loaded : RequiresDownload;
  }
  void ImmediatelyLoadAssetBundle(const std::string&) override {}
  void UnloadAssetBundle(const std::string&) override {}
  void StartBackgroundLoadQueue() override {}
  void AddAssetBundleToBackgroundLoadQueue(const std::string&) override {}
  void LoadRequiredInGameAssets() override {}
  bool RequiredInGameAssetsLoaded() const override { return true; }
  void CheckIfGameAssetsShouldBeRetained(const std::string&) override {}
  bool CheckBundleForPrefabPresence(const std::string&, const std::string&) const override { return true; }
  Ref<SceneObject> LoadPrefabFromBundle(const Integration::AssetData& assetData) const override {
    const Bundle* bundle = Bundle::Loaded(assetData.BundleId);
    return bundle ? bundle->Template(assetData.PrefabName) : nullptr;
  }

  static inline std::string heldBack;
};

}  // namespace Vorq::Casino

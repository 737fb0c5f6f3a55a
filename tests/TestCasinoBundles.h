#pragma once

#include "integration/ICasinoAssetBundleManager.h"

// The casino's bundles, without a content server. All exist but "nowhere". Templates are the scene objects below
// "Templates".
class TestCasinoBundles : public Object, public virtual Integration::ICasinoAssetBundleManager {
 public:
  Integration::AssetBundleStatus CheckBundleLoadedStatus(const std::string& bundleId) const override {
    using enum Integration::AssetBundleStatus;
    if (bundleId == "nowhere") return Unknown;
    return bundleId == loaded ? Loaded : RequiresDownload;
  }
  void ImmediatelyLoadAssetBundle(const std::string& bundleId) override { requested = bundleId; }
  void UnloadAssetBundle(const std::string&) override {}
  void StartBackgroundLoadQueue() override {}
  void AddAssetBundleToBackgroundLoadQueue(const std::string&) override {}
  void LoadRequiredInGameAssets() override {}
  bool RequiredInGameAssetsLoaded() const override { return true; }
  void CheckIfGameAssetsShouldBeRetained(const std::string&) override {}
  bool CheckBundleForPrefabPresence(const std::string&, const std::string& prefabName) const override {
    return Templates().Child(prefabName) != nullptr;
  }
  Ref<SceneObject> LoadPrefabFromBundle(const Integration::AssetData& assetData) const override {
    return Templates().Child(assetData.PrefabName);
  }

  static SceneObject& Templates() {
    SceneObject& root = World::Instance().Root();
    SceneObject* templates = root.Child("Templates");
    return templates ? *templates : root.AddChild("Templates", false);
  }

  static inline std::string requested;
  static inline std::string loaded;
};

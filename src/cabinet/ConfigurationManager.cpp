#include "ConfigurationManager.h"

#include "platform/LowerCase.h"

namespace Vorq::Cabinet {

using Integration::AssetBundleStatus;
using Integration::IAssetBundleManager;

static bool IsKnown(const std::string& assetBundle) {
  return IAssetBundleManager::Instance()->GetAssetBundleStatus(assetBundle) != AssetBundleStatus::Unknown;
}

bool ConfigurationManager::SetConfiguration(const std::string& configurationName) {
  const std::string common = "cabinet_configuration_" + Platform::LowerCase(configurationName);
  std::vector<std::string> bundles;
  for (const PrefabInfo& prefab : prefabs) {
    bundles.push_back(IsKnown(common) ? common : common + "_" + Platform::LowerCase(NameOf(prefab.type)));
    if (!IsKnown(bundles.back())) return false;
  }
  for (size_t i = 0; i < prefabs.size(); ++i) Load(prefabs[i], bundles[i]);
  return true;
}

int ConfigurationManager::UninitializedPrefabTypes() const {
  return static_cast<int>(
      std::count_if(prefabs.begin(), prefabs.end(), [](const auto& each) { return each.loaded.empty(); }));
}

void ConfigurationManager::Load(PrefabInfo& prefab, const std::string& assetBundle) {
  prefab.requested = assetBundle;
  IAssetBundleManager::Instance()->LoadAssetBundle(assetBundle,
                                                   {this, [this, &prefab](const std::string& path, bool success) {
                                                      AssetBundleLoadedHandler(prefab, path, success);
                                                    }});
}

void ConfigurationManager::AssetBundleLoadedHandler(PrefabInfo& prefab, const std::string& assetBundle, bool success) {
  const auto bundle = success ? IAssetBundleManager::Instance()->FetchAssetBundle(assetBundle) : Ref<Bundle>();
  const auto prefabObject = bundle ? bundle->Template(NameOf(prefab.type)) : Ref<SceneObject>();
  const bool isOutdated = assetBundle != prefab.requested;
  if (isOutdated || !prefabObject) {
    if (success) IAssetBundleManager::Instance()->UnloadAssetBundle(assetBundle);
    if (!isOutdated) PrefabLoadFailed(prefab.type, assetBundle);
    return;
  }
  prefab.loaded = assetBundle;
  PrefabLoaded(prefab.type, prefabObject);
}

}  // namespace Vorq::Cabinet

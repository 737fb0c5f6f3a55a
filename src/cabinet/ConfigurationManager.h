#pragma once

#include <array>

#include "integration/bundles/IAssetBundleManager.h"

namespace Vorq::Cabinet {

// Brings in the templates of which the cabinet is built. A configuration is one bundle with all of them, or a bundle
// for each.
class ConfigurationManager : public Object {
 public:
  enum class PrefabType { CabinetLayout, Dash, GamePanel };

  // False when the server has no such configuration, or it is not complete. Otherwise the events tell how it went.
  bool SetConfiguration(const std::string& configurationName);
  // How many templates have not come yet.
  int UninitializedPrefabTypes() const;

  Event<PrefabType, const Ref<SceneObject>&> PrefabLoaded;
  Event<PrefabType, const std::string&> PrefabLoadFailed;  // and its bundle

 private:
  struct PrefabInfo {
    PrefabType type;
    std::string requested = {}, loaded = {};  // bundles
  };
  void Load(PrefabInfo& prefab, const std::string& assetBundle);
  void AssetBundleLoadedHandler(PrefabInfo& prefab, const std::string& assetBundle, bool success);

  std::array<PrefabInfo, 3> prefabs{{{PrefabType::CabinetLayout}, {PrefabType::Dash}, {PrefabType::GamePanel}}};
};

}  // namespace Vorq::Cabinet

#pragma once

#include "engine/Engine.h"

namespace Integration {

enum class AssetBundleStatus { Unknown, Loaded, Loading, Cached, RequiresDownload, RequiresDependencyDownloads };

// Brings the parts of the content into memory that somebody needs, with all that they need themselves, and lets them go
// when nobody holds them any more. Bundles go by their names: "casino_tophud".
//
// Callbacks get the name of the bundle or group, and whether it is there now. What is in memory already is reported
// before the call returns.
class IAssetBundleManager : public Single<IAssetBundleManager> {
 public:
  virtual ~IAssetBundleManager() = default;
  using Names = std::vector<std::string>;
  using Loaded = Event<const std::string&, bool>;

  // Each load holds the bundle until it is released with UnloadAssetBundle.
  virtual void LoadAssetBundle(const std::string& path, const Loaded& loaded) = 0;
  // Bundles that the server doesn't have are passed over.
  virtual void LoadAssetBundleGroup(const std::string& groupName, const Names& paths, const Loaded& loaded) = 0;
  // Changes from one group to another. What both need stays in memory.
  virtual void CrossLoadAssetBundleGroup(const std::string& groupName, const Names& loadPaths, const Names& unloadPaths,
                                         const Loaded& loaded) = 0;
  virtual void UnloadAssetBundle(const std::string& path) = 0;

  virtual AssetBundleStatus GetAssetBundleStatus(const std::string& path) const = 0;
  // The bundle, once it is in memory and held.
  virtual Ref<Bundle> FetchAssetBundle(const std::string& path) const = 0;

  // From 0 to 1, by bytes and with all that they need; -1 when it cannot be told.
  virtual float GetAssetBundleLoadProgress(const std::string& path) const = 0;
  virtual float GetAssetBundleGroupLoadProgress(const std::string& groupName) const = 0;
  virtual std::int64_t GetAssetBundleLoadSize(const std::string& path) const = 0;  // bytes
  virtual std::int64_t GetAssetBundleGroupLoadSize(const std::string& groupName) const = 0;

  Event<const std::string&> AssetMapLoadError;
};

}  // namespace Integration

#pragma once

#include "BundleCatalogue.h"
#include "integration/bundles/IAssetBundleManager.h"
#include "network/downloads/AssetBundleServerProxy.h"
#include "platform/bundles/BundleCache.h"
#include "platform/net/RetryPause.h"

namespace Vorq::Network {

// Asks the game server where the content is, reads the lists of bundles there, and then loads bundles as they are asked
// for. What is asked for earlier waits until then.
class AssetBundleManager : public Component, public virtual Integration::IAssetBundleManager {
 public:
  void LoadAssetBundle(const std::string& path, const Loaded& loaded) override;
  void LoadAssetBundleGroup(const std::string& groupName, const Names& paths, const Loaded& loaded) override;
  void CrossLoadAssetBundleGroup(const std::string& groupName, const Names& loadPaths, const Names& unloadPaths,
                                 const Loaded& loaded) override;
  void UnloadAssetBundle(const std::string& path) override;
  Integration::AssetBundleStatus GetAssetBundleStatus(const std::string& path) const override;
  Ref<Bundle> FetchAssetBundle(const std::string& path) const override;
  float GetAssetBundleLoadProgress(const std::string& path) const override;
  float GetAssetBundleGroupLoadProgress(const std::string& groupName) const override;
  std::int64_t GetAssetBundleLoadSize(const std::string& path) const override;
  std::int64_t GetAssetBundleGroupLoadSize(const std::string& groupName) const override;

 protected:
  void OnCreated() override;

 private:
  // A bundle that somebody has asked for, itself or as something that another one needs.
  struct Held {
    int references = 0;       // all holds on it
    int manualLoadCount = 0;  // those of direct loads
    bool isDownloading = false;
    bool hasFailed = false;
    INetworkData download;  // what the proxy told last about it, while it is under way
    int announcedSize = 0;  // bytes
    Owned<Bundle> bundle;
    bool isAwaited = false;
    Loaded loaded;
  };
  struct Group {
    std::string name;
    Names paths;
    Loaded loaded;
  };
  struct Bytes {
    double downloaded = 0, total = 0;
    bool isKnown = true;
  };

  // The asset map
  void RequestAssetMap();
  void ServerMessageHandler(const INetworkData& message);
  void ServerErrorHandler(const INetworkData& message);
  void SetAssetMap(AssetMap map);
  void ManifestDownloaded(const AssetMap::AssetMapping& manifest, const Platform::HttpResponse* response);
  void FailAssetMap(const std::string& error);
  Routine RequestAssetMapAgain();
  void CleanManifestCache() const;
  void CleanBundleCache() const;

  // Bundles
  void BundleMessageHandler(const INetworkData& message);
  void BundleErrorHandler(const INetworkData& message);
  void ProxyReadyHandler();
  void Fetch(const std::string& name, const std::string& url, const Platform::Hash128& hash);
  void DownloadEnded(const std::string& url, const Platform::HttpResponse* response);
  Names WithDependencies(const std::string& path) const;
  void Hold(const std::string& path);
  void Release(const std::string& path);
  bool IsLoading(const std::string& path) const;
  bool HasError(const std::string& path) const;
  // Tells everybody whose wait is over, and frees what nobody holds.
  void Settle();
  bool ReportBundle();
  bool ReportGroup();
  // Of bundles with all that they need.
  Bytes BytesOf(const Names& paths) const;
  void Count(const std::string& path, Bytes& bytes) const;
  const AssetMap::AssetMapping* ManifestAt(const std::string& url) const;

  Ref<Integration::IServerProxy> gameServer;
  Ref<AssetBundleServerProxy> contentServer;
  AssetMap assetMap;
  size_t manifestsEnded = 0;
  bool manifestFailed = false;
  Platform::RetryPause mapPause{"asset map"};
  BundleCatalogue catalogue;
  std::map<std::string, Held> held;
  std::map<std::string, Names> groups;  // as last asked for
  std::vector<Group> awaitedGroups;
  std::vector<std::function<void()>> queuedRequests;
};

}  // namespace Vorq::Network

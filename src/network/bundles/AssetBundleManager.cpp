#include "AssetBundleManager.h"

#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "integration/INetworkManager.h"
#include "network/requests/AssetMapRequest.h"
#include "platform/Log.h"
#include "platform/MainThread.h"
#include "platform/storage/Folders.h"
#include "platform/storage/Settings.h"

namespace Vorq::Network {

using namespace Integration;
using Platform::BundleCache;

static const Registered<AssetBundleManager> registeredAssetBundleManager;

static constexpr char timestampSetting[] = "LastAssetMapTimestamp";  // of the map that was taken over last
static constexpr int unknownDownloadSize = 10 << 20;                 // bytes

static std::string StoreName(std::string name) {
  std::replace(name.begin(), name.end(), '.', '~');
  return name;
}

static BundleCache ManifestCache() { return BundleCache(Platform::Folders::cache / "ManifestCache"); }
static BundleCache AssetBundleCache() { return BundleCache(Platform::Folders::cache / "AssetBundleCache"); }

void AssetBundleManager::OnCreated() {
  Component::OnCreated();
  const auto network = INetworkManager::Instance();
  gameServer = network->SelectProxy(ServerProxy::RGS);
  contentServer = network->SelectProxy(ServerProxy::AssetBundleCDN).As<AssetBundleServerProxy>();
  contentServer->ServerReadyEvent.Add(this, &AssetBundleManager::ProxyReadyHandler);
  contentServer->ServerMessageEvent.Add(this, &AssetBundleManager::BundleMessageHandler);
  contentServer->ServerErrorEvent.Add(this, &AssetBundleManager::BundleErrorHandler);
  gameServer->ServerMessageEvent.Add(this, &AssetBundleManager::ServerMessageHandler);
  gameServer->ServerErrorEvent.Add(this, &AssetBundleManager::ServerErrorHandler);
  gameServer->ServerReadyEvent.Add(this, &AssetBundleManager::RequestAssetMap);
  if (gameServer->Is(ServerProxyState::Ready)) RequestAssetMap();
}

// The asset map

void AssetBundleManager::RequestAssetMap() {
  if (!assetMap.assetMappings.empty()) return;
  mapPause.BeginAttempt();
  gameServer->CallServer(AssetMapRequest(Platform::Settings::GetText(timestampSetting, "0")));
}

void AssetBundleManager::ServerMessageHandler(const INetworkData& message) {
  if (TextOf(message["command"]) != ServerCommands::GetAssetMap || !assetMap.assetMappings.empty()) return;
  SetAssetMap(AssetMap::Parse(message["data"]));
}

// A refusal that comes after the map was for a question too many.
void AssetBundleManager::ServerErrorHandler(const INetworkData& message) {
  if (TextOf(message["command"]) != ServerCommands::GetAssetMap || !assetMap.assetMappings.empty()) return;
  FailAssetMap("AssetMap failed to load.");
}

void AssetBundleManager::SetAssetMap(AssetMap map) {
  assetMap = std::move(map);
  if (assetMap.assetMappings.empty()) return FailAssetMap("AssetMap failed to load.");
  if (assetMap.stallErrorLimit) contentServer->SetStallErrorLimit(*assetMap.stallErrorLimit);
  contentServer->concurrentDownloadsLimit = assetMap.maxSimultaneousDownloads;
  manifestsEnded = 0;
  manifestFailed = false;
  if (!Platform::Folders::cache.empty()) ManifestCache().MakeCurrent();
  CleanManifestCache();
  for (const auto& manifest : std::vector(assetMap.assetMappings)) {
    Fetch(manifest.fileName, manifest.Url(), manifest.hash.value_or(Platform::Hash128()));
  }
}

const AssetMap::AssetMapping* AssetBundleManager::ManifestAt(const std::string& url) const {
  for (const auto& manifest : assetMap.assetMappings) {
    if (manifest.Url() == url) return &manifest;
  }
  return nullptr;
}

void AssetBundleManager::ManifestDownloaded(const AssetMap::AssetMapping& manifest,
                                            const Platform::HttpResponse* response) {
  bool isRead = false;
  for (const auto& [name, bytes] : response && response->bundle ? response->bundle->Contents() : Bundle::Files()) {
    if (!name.starts_with("AssetBundleManifest")) continue;
    isRead = Guard(*this, "asset bundle manifest", [&] { catalogue.Add(manifest, bytes); });
  }
  if (!isRead) manifestFailed = true;
  if (++manifestsEnded < assetMap.assetMappings.size()) return;
  if (manifestFailed) return FailAssetMap("An AssetBundleManifest failed to load.");
  mapPause.Succeeded();
  if (!Platform::Folders::cache.empty()) AssetBundleCache().MakeCurrent();
  CleanBundleCache();
  if (!assetMap.assetMapTimestamp.empty()) {
    Platform::Settings::Set(timestampSetting, assetMap.assetMapTimestamp);
    Platform::Settings::Save();
  }
  contentServer->SignalReady();
}

// Without the map nothing can be loaded, so it is asked for again and again, after a while.
void AssetBundleManager::FailAssetMap(const std::string& error) {
  assetMap = {};
  catalogue.Clear();
  AssetMapLoadError(error);
  mapPause.Failed();
  StartRoutine(RequestAssetMapAgain());
}

Routine AssetBundleManager::RequestAssetMapAgain() {
  co_await Until([this] { return mapPause.IsOver(); });
  if (gameServer->Is(ServerProxyState::Ready)) RequestAssetMap();
}

void AssetBundleManager::CleanManifestCache() const {
  const BundleCache cache = ManifestCache();
  std::map<std::string, std::optional<Platform::Hash128>> wanted;
  for (const auto& manifest : assetMap.assetMappings) wanted[StoreName(manifest.fileName)] = manifest.hash;
  for (const std::string& name : cache.Names()) {
    if (!wanted.contains(name)) cache.Clear(name);
  }
  for (const std::string& name : assetMap.clearBundles) {
    if (name == "*") {
      cache.ClearAll();
    } else {
      cache.Clear(name);  // the server names these as they are stored, and bundles as they are called
    }
  }
  for (const auto& [name, hash] : wanted) {
    if (hash) cache.ClearOthers(name, *hash);
  }
}

void AssetBundleManager::CleanBundleCache() const {
  const BundleCache cache = AssetBundleCache();
  std::map<std::string, Platform::Hash128> wanted;
  for (const auto& [name, bundle] : catalogue.Bundles()) wanted[StoreName(name)] = bundle.hash;
  for (const std::string& name : cache.Names()) {
    const auto known = wanted.find(name);
    if (known == wanted.end()) {
      cache.Clear(name);
    } else {
      cache.ClearOthers(name, known->second);
    }
  }
  for (const std::string& name : assetMap.clearBundles) {
    if (name == "*") {
      cache.ClearAll();
    } else {
      cache.Clear(StoreName(name));
    }
  }
}

// Bundles

void AssetBundleManager::Fetch(const std::string& name, const std::string& url, const Platform::Hash128& hash) {
  contentServer->CallServer(DownloadRequest(url, name, {.bundle = {{StoreName(name), hash}}}));
}

void AssetBundleManager::BundleMessageHandler(const INetworkData& message) {
  const std::string url = TextOf(message["url"]);
  if (TextOf(message["status"]) == "DOWNLOAD_COMPLETE") return DownloadEnded(url, &Download::ResponseOf(message));
  const auto bundle = held.find(TextOf(message["filename"]));
  if (bundle == held.end() || ManifestAt(url)) return;
  bundle->second.download = message;
  bundle->second.announcedSize = ValueOr(message["filesize"], 0);
}

void AssetBundleManager::BundleErrorHandler(const INetworkData& message) {
  const std::string url = TextOf(message["url"]);
  Platform::Log::Warning("The bundle at " + url + " can't be loaded: " + TextOf(message["error"]));
  DownloadEnded(url, nullptr);
}

// Without a response the download has failed.
void AssetBundleManager::DownloadEnded(const std::string& url, const Platform::HttpResponse* response) {
  if (const auto* manifest = ManifestAt(url)) return ManifestDownloaded(*manifest, response);
  for (auto& [name, bundle] : held) {
    if (!bundle.isDownloading || catalogue.Find(name)->Url() != url) continue;
    bundle.isDownloading = false;
    bundle.download = {};
    const auto archive = response ? response->bundle : nullptr;
    bundle.hasFailed = !archive;
    if (archive) bundle.bundle = Make<Bundle>(name, archive->Contents(), archive);
    break;
  }
  Settle();
}

void AssetBundleManager::ProxyReadyHandler() {
  for (const auto& request : std::exchange(queuedRequests, {})) request();
}

void AssetBundleManager::LoadAssetBundle(const std::string& path, const Loaded& loaded) {
  if (!contentServer->Is(ServerProxyState::Ready)) {
    queuedRequests.push_back([=, this] { LoadAssetBundle(path, loaded); });
    return;
  }
  const ListedBundle* known = catalogue.Find(path);
  if (!known) {  // told a little later, so that whoever asks again at once does not ask forever
    Platform::PostToMainThread([=] { loaded(path, false); });
    return;
  }
  Hold(known->name);
  Held& bundle = held[known->name];
  bundle.isAwaited = true;
  bundle.loaded.Add(loaded);
  Settle();
}

void AssetBundleManager::LoadAssetBundleGroup(const std::string& groupName, const Names& paths, const Loaded& loaded) {
  if (!contentServer->Is(ServerProxyState::Ready)) {
    queuedRequests.push_back([=, this] { LoadAssetBundleGroup(groupName, paths, loaded); });
    return;
  }
  Names known;
  for (const std::string& path : paths) {
    if (const ListedBundle* bundle = catalogue.Find(path)) known.push_back(bundle->name);
  }
  for (const std::string& path : known) Hold(path);
  groups[groupName] = known;
  awaitedGroups.push_back({groupName, known, loaded});
  Settle();
}

// The new ones are held before the old ones are let go.
void AssetBundleManager::CrossLoadAssetBundleGroup(const std::string& groupName, const Names& loadPaths,
                                                   const Names& unloadPaths, const Loaded& loaded) {
  LoadAssetBundleGroup(groupName, loadPaths, loaded);
  for (const std::string& path : unloadPaths) UnloadAssetBundle(path);
}

void AssetBundleManager::UnloadAssetBundle(const std::string& path) {
  const ListedBundle* known = catalogue.Find(path);
  if (!known || held[known->name].manualLoadCount == 0) return;
  Release(known->name);
  Settle();
}

AssetBundleManager::Names AssetBundleManager::WithDependencies(const std::string& path) const {
  Names all = {path};
  for (const std::string& needed : catalogue.Find(path)->dependencies) {
    if (const ListedBundle* bundle = catalogue.Find(needed)) all.push_back(bundle->name);
  }
  return all;
}

void AssetBundleManager::Hold(const std::string& path) {
  ++held[path].manualLoadCount;
  for (const std::string& name : WithDependencies(path)) {
    Held& bundle = held[name];
    ++bundle.references;
    if (bundle.bundle || std::exchange(bundle.isDownloading, true)) continue;
    bundle.hasFailed = false;
    const ListedBundle& listed = *catalogue.Find(name);
    Fetch(name, listed.Url(), listed.hash);
  }
}

void AssetBundleManager::Release(const std::string& path) {
  --held[path].manualLoadCount;
  for (const std::string& name : WithDependencies(path)) --held[name].references;
}

bool AssetBundleManager::IsLoading(const std::string& path) const {
  const Names names = WithDependencies(path);
  return std::any_of(names.begin(), names.end(), [this](const std::string& name) {
    const auto bundle = held.find(name);
    return bundle != held.end() && bundle->second.isDownloading;
  });
}

bool AssetBundleManager::HasError(const std::string& path) const {
  const Names names = WithDependencies(path);
  return std::any_of(names.begin(), names.end(), [this](const std::string& name) {
    const auto bundle = held.find(name);
    return bundle != held.end() && bundle->second.hasFailed;
  });
}

void AssetBundleManager::Settle() {
  while (ReportBundle() || ReportGroup()) {  // whoever is told may load and unload
  }
  for (auto& [name, bundle] : held) {
    if (bundle.references == 0 && !bundle.isDownloading) bundle.bundle.reset();
  }
}

bool AssetBundleManager::ReportBundle() {
  for (auto& [name, bundle] : held) {
    if (!bundle.isAwaited || IsLoading(name)) continue;
    bundle.isAwaited = false;
    const bool hasError = HasError(name);
    while (hasError && bundle.manualLoadCount > 0) Release(name);
    bundle.loaded.Take()(name, !hasError);
    return true;
  }
  return false;
}

bool AssetBundleManager::ReportGroup() {
  for (size_t i = 0; i < awaitedGroups.size(); ++i) {
    const Names& paths = awaitedGroups[i].paths;
    if (std::any_of(paths.begin(), paths.end(), [this](const auto& path) { return IsLoading(path); })) continue;
    const Group group = std::move(awaitedGroups[i]);
    awaitedGroups.erase(awaitedGroups.begin() + static_cast<std::ptrdiff_t>(i));
    bool success = true;
    for (const std::string& path : group.paths) {
      if (!HasError(path)) continue;
      success = false;
      if (held[path].manualLoadCount > 0) Release(path);
    }
    group.loaded(group.name, success);
    return true;
  }
  return false;
}

AssetBundleStatus AssetBundleManager::GetAssetBundleStatus(const std::string& path) const {
  const ListedBundle* known = catalogue.Find(path);
  if (!known) return AssetBundleStatus::Unknown;
  if (IsLoading(known->name)) return AssetBundleStatus::Loading;
  const auto isThere = [this](const std::string& name) {
    const auto bundle = held.find(name);
    if (bundle != held.end() && bundle->second.bundle) return true;
    return AssetBundleCache().Has(StoreName(name), catalogue.Find(name)->hash);
  };
  const auto bundle = held.find(known->name);
  if (bundle != held.end() && bundle->second.hasFailed) return AssetBundleStatus::RequiresDownload;
  if (HasError(known->name)) return AssetBundleStatus::RequiresDependencyDownloads;
  if (bundle != held.end() && bundle->second.references > 0) return AssetBundleStatus::Loaded;
  if (!isThere(known->name)) return AssetBundleStatus::RequiresDownload;
  const Names names = WithDependencies(known->name);
  const bool isComplete = std::all_of(names.begin(), names.end(), isThere);
  return isComplete ? AssetBundleStatus::Cached : AssetBundleStatus::RequiresDependencyDownloads;
}

Ref<Bundle> AssetBundleManager::FetchAssetBundle(const std::string& path) const {
  const ListedBundle* known = catalogue.Find(path);
  if (!known || IsLoading(known->name) || HasError(known->name)) return {};
  const auto bundle = held.find(known->name);
  return bundle == held.end() || bundle->second.references == 0 ? Ref<Bundle>() : bundle->second.bundle;
}

// Adds what a bundle has of its bytes.
void AssetBundleManager::Count(const std::string& path, Bytes& bytes) const {
  const auto bundle = held.find(path);
  if (bundle == held.end() || bundle->second.references == 0) {
    bytes.isKnown = false;
    return;
  }
  const INetworkData& download = bundle->second.download;
  const int announced = bundle->second.announcedSize;
  const double size = announced > 0 ? announced : unknownDownloadSize;
  bytes.total += size;
  if (!bundle->second.isDownloading) {
    bytes.downloaded += size;
  } else if (download) {
    bytes.downloaded += size * Download::ResponseOf(download).Progress();
  }
}

AssetBundleManager::Bytes AssetBundleManager::BytesOf(const Names& paths) const {
  Bytes bytes;
  for (const std::string& path : paths) {
    if (!catalogue.Find(path)) return {.isKnown = false};
    for (const std::string& name : WithDependencies(path)) Count(name, bytes);
  }
  return bytes;
}

static float ProgressOf(const auto& bytes) {
  if (!bytes.isKnown) return -1;
  return bytes.total > 0 ? static_cast<float>(bytes.downloaded / bytes.total) : 0;
}

float AssetBundleManager::GetAssetBundleLoadProgress(const std::string& path) const {
  return ProgressOf(BytesOf({path}));
}

float AssetBundleManager::GetAssetBundleGroupLoadProgress(const std::string& groupName) const {
  const auto group = groups.find(groupName);
  return group == groups.end() ? -1 : ProgressOf(BytesOf(group->second));
}

std::int64_t AssetBundleManager::GetAssetBundleLoadSize(const std::string& path) const {
  const Bytes bytes = BytesOf({path});
  return bytes.isKnown ? static_cast<std::int64_t>(bytes.total) : -1;
}

std::int64_t AssetBundleManager::GetAssetBundleGroupLoadSize(const std::string& groupName) const {
  const auto group = groups.find(groupName);
  return group == groups.end() ? -1 : static_cast<std::int64_t>(BytesOf(group->second).total);
}

}  // namespace Vorq::Network

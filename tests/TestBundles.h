#pragma once

#include <set>

#include "integration/bundles/IAssetBundleManager.h"

// The bundles of the content, without a content server. What is asked for is there at once, unless the test holds it
// back or has it fail.
class TestBundles : public Object, public virtual Integration::IAssetBundleManager {
 public:
  using Status = Integration::AssetBundleStatus;

  void LoadAssetBundle(const std::string& path, const Loaded& loaded) override { Answer(path, {path}, loaded); }
  void LoadAssetBundleGroup(const std::string& groupName, const Names& paths, const Loaded& loaded) override {
    Answer(groupName, paths, loaded);
  }
  void CrossLoadAssetBundleGroup(const std::string& groupName, const Names& loadPaths, const Names& unloadPaths,
                                 const Loaded& loaded) override {
    for (const std::string& path : unloadPaths) UnloadAssetBundle(path);
    Answer(groupName, loadPaths, loaded);
  }
  void UnloadAssetBundle(const std::string& path) override { inMemory.erase(path); }
  Status GetAssetBundleStatus(const std::string& path) const override {
    return inMemory.contains(path) ? Status::Loaded : Status::RequiresDownload;
  }
  Ref<Bundle> FetchAssetBundle(const std::string& path) const override {
    const auto found = bundles.find(path);
    return found == bundles.end() ? Ref<Bundle>() : found->second;
  }
  float GetAssetBundleLoadProgress(const std::string&) const override { return 1; }
  float GetAssetBundleGroupLoadProgress(const std::string&) const override { return 1; }
  std::int64_t GetAssetBundleLoadSize(const std::string&) const override { return 1; }
  std::int64_t GetAssetBundleGroupLoadSize(const std::string&) const override { return 1; }

  void Finish(const std::string& name, bool success = true) {
    const auto request = std::exchange(held[name], {});
    if (success) inMemory.insert(request.paths.begin(), request.paths.end());
    request.loaded(name, success);
  }

  std::set<std::string> heldBack, failing;  // bundles and groups
  std::set<std::string> inMemory;
  std::map<std::string, Owned<Bundle>> bundles;

 private:
  struct Request {
    Names paths;
    Loaded loaded;
  };
  void Answer(const std::string& name, const Names& paths, const Loaded& loaded) {
    held[name] = {paths, loaded};
    if (!heldBack.contains(name)) Finish(name, failing.erase(name) == 0);
  }
  std::map<std::string, Request> held;
};

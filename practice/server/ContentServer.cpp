#include "ContentServer.h"

#include "platform/Log.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"

namespace Practice {

using Platform::BundleArchive;
using Platform::Hash128;

static const std::string manifestName = "practice_manifest";

Json ContentServer::Describe(const std::string& location) {
  const Json manifest = {
      {"location", location}, {"fileName", manifestName}, {"hash", Hash128::Of(*File(manifestName)).Text()}};
  return {{"maxSimultaneousDownloads", 6}, {"stallErrorLimit", 3}, {"map", Json::List{manifest}}};
}

std::shared_ptr<const std::string> ContentServer::File(const std::string& name) {
  if (bundles.empty()) Pack();
  const auto found = bundles.find(name);
  return found == bundles.end() ? nullptr : found->second;
}

void ContentServer::Pack() {
  std::error_code isMissing;  // then there is nothing to serve
  for (const auto& bundle : std::filesystem::directory_iterator(folder, isMissing)) {
    if (!bundle.is_directory()) continue;
    const std::string name = bundle.path().filename().string();
    bundles[name] = std::make_shared<std::string>(BundleArchive::Pack(bundle.path()));
    const auto notes = bundle.path() / "bundle.json";
    if (exists(notes)) dependencies[name] = Json::Read(notes)["dependencies"].ListOf<std::string>();
  }
  const std::string manifest = MakeManifest();
  bundles[manifestName] = std::make_shared<std::string>(BundleArchive::Pack({{"AssetBundleManifest.json", manifest}}));
}

std::string ContentServer::MakeManifest() const {
  Json manifest = {{"bundles", Json::List()}};
  for (const auto& [name, bytes] : bundles) {
    std::set<std::string> all;
    CollectDependencies(name, all);
    all.erase(name);
    manifest["bundles"].Add(
        {{"name", name},
         {"hash", Hash128::Of(*bytes).Text()},
         {"direct", dependencies.contains(name) ? dependencies.at(name) : std::vector<std::string>()},
         {"all", std::vector(all.begin(), all.end())}});
  }
  return manifest.Write();
}

void ContentServer::CollectDependencies(const std::string& name, std::set<std::string>& all) const {
  if (!dependencies.contains(name)) return;
  for (const std::string& needed : dependencies.at(name)) {
    if (!bundles.contains(needed)) Platform::Log::Error(name + " needs the bundle " + needed + ", which is not there");
    if (all.insert(needed).second) CollectDependencies(needed, all);
  }
}

}  // namespace Practice

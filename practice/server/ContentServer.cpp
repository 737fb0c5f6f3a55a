#include "ContentServer.h"

#include "engine/text/Format.h"
#include "platform/Log.h"
#include "platform/LowerCase.h"
#include "platform/bundles/BundleArchive.h"
#include "platform/bundles/Hash128.h"

namespace Practice {

using Platform::BundleArchive;
using Platform::Hash128;

static const std::string manifestName = "practice_manifest";

ContentBundle::ContentBundle(const std::filesystem::path& folder) {
  const BundleArchive own(BundleArchive::Pack(folder));
  const auto notes = own.Contents().find("bundle.json");
  const Json says = notes == own.Contents().end() ? Json() : Json::Parse(std::string(notes->second));
  if (const std::string game = says["game"].Text(); !game.empty()) {
    const std::string id = Platform::LowerCase(game);
    const auto named = [&](std::string_view text) {
      return Engine::ReplaceAll(Engine::ReplaceAll(text, "$Game", game), "$game", id);
    };
    const ContentBundle all(folder.parent_path() / Engine::ReplaceAll(folder.filename().string(), id, "$game"));
    for (const auto& [name, content] : all.files) files[named(name)] = named(content);
    for (const std::string& needed : all.dependencies) dependencies.push_back(named(needed));
  }
  for (const auto& [name, content] : own.Contents()) files[name] = content;
  for (const Json& needed : says["dependencies"].Items()) dependencies.push_back(needed.Text());
}

std::string ContentBundle::Pack() const {
  return BundleArchive::Pack(BundleArchive::Files(files.begin(), files.end()));
}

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
    const std::string name = bundle.path().filename().string();
    if (!bundle.is_directory() || name.find('$') != std::string::npos) continue;
    const ContentBundle content(bundle.path());
    bundles[name] = std::make_shared<std::string>(content.Pack());
    dependencies[name] = content.dependencies;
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

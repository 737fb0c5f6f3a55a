#include "BundleCatalogue.h"

#include "base/NetworkUtils.h"
#include "base/TakeValue.h"
#include "platform/Log.h"

namespace Vorq::Network {

using namespace Integration;

// A file name may end with its version, behind one more character.
static std::string WithoutHash(std::string fileName, const std::string& hash) {
  const size_t at = fileName.rfind(hash);
  if (at == fileName.npos || at == 0) return fileName;
  return fileName.erase(at - 1, hash.size() + 1);
}

void BundleCatalogue::Add(const AssetMap::AssetMapping& from, std::string_view manifest) {
  for (const INetworkData& entry : ChildrenOf(NetworkUtils::TransformResponseData(std::string(manifest))["bundles"])) {
    const std::string fileName = TextOf(entry["name"]), hash = TextOf(entry["hash"]);
    const auto version = Platform::Hash128::Parse(hash);
    if (fileName.empty() || !version) {
      Platform::Log::Error("The list " + from.fileName + " has a bundle without name or version");
      continue;
    }
    ListedBundle bundle{WithoutHash(fileName, hash), fileName, from.location, *version, {}};
    for (const INetworkData& needed : ChildrenOf(entry["all"])) bundle.dependencies.push_back(needed.GetStringData());
    namesByFile[fileName] = bundle.name;
    bundles[bundle.name] = std::move(bundle);
  }
}

const ListedBundle* BundleCatalogue::Find(const std::string& name) const {
  const auto byFile = namesByFile.find(name);
  const auto found = bundles.find(byFile == namesByFile.end() ? name : byFile->second);
  return found == bundles.end() ? nullptr : &found->second;
}

}  // namespace Vorq::Network

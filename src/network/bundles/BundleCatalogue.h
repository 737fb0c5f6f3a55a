#pragma once

#include "AssetMap.h"

namespace Vorq::Network {

// One bundle as the content server lists it.
struct ListedBundle {
  std::string name;      // by which everybody asks for it
  std::string fileName;  // may carry the version: "lobby_0cc175b9..."
  std::string location;
  Platform::Hash128 hash;
  std::vector<std::string> dependencies;  // everything it needs, by file name

  std::string Url() const { return location + fileName; }
};

// All bundles of the content, from the lists that the asset map names. Such a list is a text in a bundle of its own:
//
//   {"bundles": [{"name": "casino_carousel", "hash": "92eb5ffe...", "direct": [...], "all":
//   ["casino_shared_sprites"]}]}
class BundleCatalogue {
 public:
  void Add(const AssetMap::AssetMapping& from, std::string_view manifest);
  void Clear() { bundles.clear(); }

  // Nullptr when no bundle goes by that name or file name.
  const ListedBundle* Find(const std::string& name) const;
  const std::map<std::string, ListedBundle, std::less<>>& Bundles() const { return bundles; }

 private:
  std::map<std::string, ListedBundle, std::less<>> bundles;
  std::map<std::string, std::string, std::less<>> namesByFile;
};

}  // namespace Vorq::Network

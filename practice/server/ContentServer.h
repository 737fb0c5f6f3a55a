#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>

#include "Json.h"

namespace Practice {

// Serves the practice content: every folder in practice/content/ as a bundle, and the list of them all. A folder that
// needs others names them in its "bundle.json": {"dependencies": ["casino_shared_sprites"]}
class ContentServer {
 public:
  explicit ContentServer(std::filesystem::path folder) : folder(std::move(folder)) {}

  // Tells a client where everything is. "location" is the address that the files are below.
  Json Describe(const std::string& location);
  // Nothing when there is no such bundle.
  std::shared_ptr<const std::string> File(const std::string& name);

 private:
  void Pack();
  std::string MakeManifest() const;
  void CollectDependencies(const std::string& name, std::set<std::string>& all) const;

  std::filesystem::path folder;
  std::map<std::string, std::shared_ptr<const std::string>> bundles;  // packed when first asked for
  std::map<std::string, std::vector<std::string>> dependencies;
};

}  // namespace Practice

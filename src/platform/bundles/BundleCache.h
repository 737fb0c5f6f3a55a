#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "Hash128.h"

namespace Platform {

// A folder that keeps downloaded bundles, each under its name and version, for the next start of the app. What it gives
// back is what was stored, or nothing: damaged files are thrown away and downloaded again.
//
// Names come from servers. One that would reach out of the folder is unknown to every cache.
class BundleCache {
 public:
  explicit BundleCache(std::filesystem::path folder) : folder(std::move(folder)) {}

  // The cache that downloads go through at present.
  static const std::optional<BundleCache>& Current();
  void MakeCurrent() const;

  bool Has(const std::string& name, const Hash128& version) const;
  std::optional<std::string> Load(const std::string& name, const Hash128& version) const;
  // Stores all of it or throws, when the disk is full for example; what was there before stays.
  void Store(const std::string& name, const Hash128& version, std::string_view bytes) const;

  // The bundles of which any version is here.
  std::vector<std::string> Names() const;
  // Removes every version of a bundle.
  void Clear(const std::string& name) const;
  // Removes every version of a bundle but one.
  void ClearOthers(const std::string& name, const Hash128& version) const;
  // False when something could not be removed.
  bool ClearAll() const;

 private:
  std::filesystem::path folder;
};

}  // namespace Platform

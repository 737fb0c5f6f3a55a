#include "BundleCache.h"

#include <algorithm>
#include <stdexcept>

#include "platform/Files.h"
#include "platform/Log.h"

namespace Platform {

namespace fs = std::filesystem;

static std::optional<BundleCache> current;
const std::optional<BundleCache>& BundleCache::Current() { return current; }
void BundleCache::MakeCurrent() const { current = *this; }

// Whether it can only be a folder right below the cache.
static bool IsFolderName(const std::string& name) {
  static constexpr std::string_view others = "_.~-";
  return !name.empty() && name != "." && name != ".." && std::all_of(name.begin(), name.end(), [](unsigned char each) {
    return std::isalnum(each) || others.find(static_cast<char>(each)) != others.npos;
  });
}

bool BundleCache::Has(const std::string& name, const Hash128& version) const {
  std::error_code error;  // a folder that cannot be read has nothing
  return IsFolderName(name) && fs::exists(folder / name / version.Text(), error);
}

std::optional<std::string> BundleCache::Load(const std::string& name, const Hash128& version) const {
  if (!Has(name, version)) return {};
  const fs::path path = folder / name / version.Text();
  try {
    std::string bytes = ReadFile(path);
    if (Hash128::Of(bytes) == version) return bytes;
  } catch (const std::exception&) {  // a worn-out disk is no reason not to play
  }
  std::error_code error;
  fs::remove(path, error);
  return {};
}

void BundleCache::Store(const std::string& name, const Hash128& version, std::string_view bytes) const {
  if (!IsFolderName(name)) throw std::runtime_error("the cache takes no bundle of the name " + name);
  WriteFile(folder / name / version.Text(), bytes);
}

std::vector<std::string> BundleCache::Names() const {
  std::vector<std::string> names;
  std::error_code error;
  for (const auto& each : fs::directory_iterator(folder, error)) names.push_back(each.path().filename().string());
  return names;
}

void BundleCache::Clear(const std::string& name) const {
  std::error_code error;
  if (IsFolderName(name)) {
    fs::remove_all(folder / name, error);
  } else {
    Log::Warning("The cache can hold no bundle of the name " + name);
  }
}

void BundleCache::ClearOthers(const std::string& name, const Hash128& version) const {
  if (!IsFolderName(name)) return;
  std::error_code error;
  for (const auto& each : fs::directory_iterator(folder / name, error)) {
    if (each.path().filename() != version.Text()) fs::remove(each, error);
  }
}

bool BundleCache::ClearAll() const {
  std::error_code error;
  fs::remove_all(folder, error);
  return !error;
}

}  // namespace Platform

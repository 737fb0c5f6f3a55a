#include "KeptFile.h"

#include <system_error>

#include "Folders.h"
#include "platform/Files.h"
#include "platform/Log.h"

namespace Platform {

std::string KeptFile::Read() const {
  try {
    return Folders::data.empty() || !exists(Folders::data / name) ? "" : ReadFile(Folders::data / name);
  } catch (const std::exception& fault) {
    Log::Warning(fault.what());
    return {};
  }
}

// What can be downloaded again makes room for what cannot. False when there is nothing left of it.
static bool ClearCache() {
  std::error_code error;
  return !Folders::cache.empty() && std::filesystem::remove_all(Folders::cache, error) > 0 && !error;
}

bool KeptFile::Write(const std::string& text) const {
  if (Folders::data.empty()) return true;
  bool isFull = false;
  do {
    try {
      WriteFile(Folders::data / name, text);
      return true;
    } catch (const std::system_error& fault) {
      if (!hasFailed) Log::Warning(fault.what());  // the practice server tries every second
      isFull = fault.code() == std::errc::no_space_on_device;
    }
  } while (isFull && ClearCache());
  hasFailed = true;
  return false;
}

}  // namespace Platform

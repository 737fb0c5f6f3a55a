#include "KeptFile.h"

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

bool KeptFile::Write(const std::string& text) const {
  try {
    if (!Folders::data.empty()) WriteFile(Folders::data / name, text);
    return true;
  } catch (const std::exception& fault) {
    Log::Warning(fault.what());
    return false;
  }
}

}  // namespace Platform

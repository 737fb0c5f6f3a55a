#pragma once

#include <filesystem>

namespace Platform {

// Where the app keeps its files. It chooses both when it starts. While there is none, nothing is kept, and what would
// be written there lives as long as the program.
struct Folders {
  static inline std::filesystem::path data;   // kept for good, such as settings
  static inline std::filesystem::path cache;  // what can be downloaded again; the device may clear it

  // From now on the folder is this program's alone. False when it is another's, which still runs.
  static bool Claim(const std::filesystem::path& folder);
};

}  // namespace Platform

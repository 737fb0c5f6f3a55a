#pragma once

#include <filesystem>
#include <string>

namespace Platform {

// Where the app keeps its files. It chooses both when it starts. While there is none, nothing is kept, and what would
// be written there lives as long as the program.
struct Folders {
  static inline std::filesystem::path data;   // kept for good, such as settings
  static inline std::filesystem::path cache;  // what can be downloaded again; the device may clear it

  // Where the player's programs keep what is his. Nobody else can write there.
  static std::filesystem::path Home();
  // Where in a folder the app keeps what it has of a server. No other one gets the login, or what it knows the device
  // by. Without a server it is the folder itself, for the practice server.
  static std::filesystem::path Of(std::string server, const std::filesystem::path& folder);
  // From now on the folder is this program's alone. False when it is another's, which still runs.
  static bool Claim(const std::filesystem::path& folder);
};

}  // namespace Platform

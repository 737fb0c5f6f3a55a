#include "Folders.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>

namespace Platform {

static std::filesystem::path FolderIn(const char* variable) {
  const char* const folder = std::getenv(variable);
  return folder ? folder : "";
}

std::filesystem::path Folders::Home() {
  if (const auto data = FolderIn("XDG_DATA_HOME"); data.is_absolute()) return data;
  auto home = FolderIn("HOME");
  if (const passwd* const user = home.is_absolute() ? nullptr : getpwuid(getuid())) home = user->pw_dir;
  return "/" / home / ".local/share";
}

// All servers once shared one folder, and nothing in it says which of them has given the login. So the player goes on
// with it on the practice server, and on the first other one that he plays on.
std::filesystem::path Folders::Of(std::string server, const std::filesystem::path& folder) {
  const std::filesystem::path servers = folder / "servers", first = servers / "first";
  std::error_code ignored;
  if (!exists(servers, ignored)) {
    create_directories(first, ignored);
    for (const char* const file : {"device-id", "key", "login", "settings.json"}) {
      copy_file(folder / file, first / file, ignored);
    }
  }
  if (server.empty()) return folder;
  std::ranges::replace(server, '/', '_');
  if (!exists(servers / server, ignored)) rename(first, servers / server, ignored);
  return servers / server;
}

// The lock ends with the program, even if that crashes. A folder that cannot be written is in nobody's way.
bool Folders::Claim(const std::filesystem::path& folder) {
  std::error_code error;
  create_directories(folder, error);
  const int file =
      folder.empty() ? -1 : open((folder / "in-use").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, S_IRUSR | S_IWUSR);
  return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

}  // namespace Platform

#include "Folders.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>

#include <cerrno>

namespace Platform {

// The lock ends with the program, even if that crashes. A folder that cannot be written is in nobody's way.
bool Folders::Claim(const std::filesystem::path& folder) {
  std::error_code error;
  create_directories(folder, error);
  const int file =
      folder.empty() ? -1 : open((folder / "in-use").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, S_IRUSR | S_IWUSR);
  return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

}  // namespace Platform

#include "Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <stdexcept>
#include <system_error>

namespace Platform {

std::string ReadFile(const std::filesystem::path& path) {
  std::string bytes(std::filesystem::file_size(path), '\0');
  if (!std::ifstream(path, std::ios::binary).read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) {
    throw std::runtime_error(path.string() + " cannot be read");
  }
  return bytes;
}

void WriteFile(const std::filesystem::path& path, std::string_view bytes) {
  std::filesystem::create_directories(path.parent_path());
  const std::filesystem::path unfinished = path.string() + ".new";
  close(open(unfinished.c_str(), O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR));  // closed to others before anything is in it
  errno = 0;
  std::ofstream file(unfinished, std::ios::binary);
  file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  file.close();  // the last bytes may be those that find no place
  std::error_code error(file ? 0 : errno, std::generic_category()), ignored;
  if (file) std::filesystem::rename(unfinished, path, error);
  if (file && !error) return;
  std::filesystem::remove(unfinished, ignored);
  throw std::system_error(error, path.string() + " cannot be written");
}

}  // namespace Platform

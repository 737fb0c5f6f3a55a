#include "BundleArchive.h"

#include <stdexcept>
#include <vector>

#include "platform/Files.h"

namespace Platform {

static constexpr std::string_view magic{"BUNDLE\1\0", 8};

static void WriteNumber(std::string& bytes, std::uint64_t number, int size) {
  for (int i = 0; i < size; ++i) bytes.push_back(static_cast<char>(number >> 8 * i));
}

// Takes apart what somebody else has written: nothing is believed unchecked.
class ArchiveReader {
 public:
  explicit ArchiveReader(std::string_view bytes) : rest(bytes) {}

  std::string_view Read(std::uint64_t size) {
    if (size > rest.size()) throw std::runtime_error("a bundle is cut off");
    const std::string_view part = rest.substr(0, size);
    rest.remove_prefix(size);
    return part;
  }
  std::uint64_t ReadNumber(int size) {
    std::uint64_t number = 0;
    int shift = 0;
    for (const char byte : Read(size)) number |= std::uint64_t{static_cast<unsigned char>(byte)} << 8 * shift++;
    return number;
  }
  bool IsAtEnd() const { return rest.empty(); }

 private:
  std::string_view rest;
};

// A name must stay inside its bundle, also when a tool unpacks it into a folder.
static bool IsFileName(std::string_view name) {
  for (const char character : name) {
    if (static_cast<unsigned char>(character) < ' ' || character == '\\' || character == ':') return false;
  }
  for (size_t start = 0; start <= name.size();) {
    const size_t end = std::min(name.find('/', start), name.size());
    const std::string_view part = name.substr(start, end - start);
    if (part.empty() || part == "." || part == "..") return false;
    start = end + 1;
  }
  return true;
}

std::string BundleArchive::Pack(const std::filesystem::path& folder) {
  std::map<std::string, std::string> files;
  for (std::filesystem::recursive_directory_iterator each(folder), end; each != end; ++each) {
    if (each->path().filename().string().starts_with('.')) {
      each.disable_recursion_pending();
    } else if (each->is_regular_file()) {
      files[each->path().lexically_relative(folder).generic_string()] = ReadFile(each->path());
    }
  }
  return Pack(Files(files.begin(), files.end()));
}

std::string BundleArchive::Pack(const Files& files) {
  std::string bytes(magic);
  WriteNumber(bytes, files.size(), 4);
  for (const auto& [name, content] : files) {
    if (!IsFileName(name) || name.size() > 0xffff) throw std::runtime_error("a bundle cannot hold " + name);
    WriteNumber(bytes, name.size(), 2);
    WriteNumber(bytes, content.size(), 8);
    bytes += name;
  }
  for (const auto& [name, content] : files) bytes += content;
  return bytes;
}

std::shared_ptr<const BundleArchive> BundleArchive::Load(const std::filesystem::path& path) {
  return std::make_shared<BundleArchive>(std::filesystem::is_directory(path) ? Pack(path) : ReadFile(path));
}

BundleArchive::BundleArchive(std::string archive) : bytes(std::move(archive)) {
  ArchiveReader reader(bytes);
  if (!bytes.starts_with(magic)) throw std::runtime_error("this is no bundle");
  reader.Read(magic.size());
  std::vector<std::pair<std::string, std::uint64_t>> sizes;
  for (std::uint64_t left = reader.ReadNumber(4); left > 0; --left) {
    const std::uint64_t nameLength = reader.ReadNumber(2);
    const std::uint64_t size = reader.ReadNumber(8);
    sizes.emplace_back(reader.Read(nameLength), size);
  }
  for (const auto& [name, size] : sizes) {
    const std::string_view content = reader.Read(size);
    if (!IsFileName(name) || !contents.emplace(name, content).second) {
      throw std::runtime_error("a bundle holds a file of a bad name");
    }
  }
  if (!reader.IsAtEnd()) throw std::runtime_error("a bundle is followed by something else");
}

}  // namespace Platform

#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace Platform {

// A bundle as it is served and kept: one file that holds all files of a folder, under names like "symbols/wild.svg".
//
//   "BUNDLE" and the format's number (2 bytes), the number of files (4)
//   for each file, ordered by name: length of its name (2), its size (8), its name
//   the bytes of all files in the same order
//
// Numbers begin with their lowest byte.
class BundleArchive {
 public:
  using Files = std::map<std::string, std::string_view, std::less<>>;

  // The same files always give the same bytes and thereby the same version, whatever their dates. Hidden files stay
  // out.
  static std::string Pack(const std::filesystem::path& folder);
  static std::string Pack(const Files& files);

  // Throws when the bytes are no whole archive.
  explicit BundleArchive(std::string bytes);
  BundleArchive(const BundleArchive&) = delete;
  BundleArchive& operator=(const BundleArchive&) = delete;
  // Opens an archive or, while developing, a plain folder as if it were one.
  static std::shared_ptr<const BundleArchive> Load(const std::filesystem::path& path);

  // They live as long as the archive.
  const Files& Contents() const { return contents; }
  const std::string& Bytes() const { return bytes; }

 private:
  std::string bytes;
  Files contents;
};

}  // namespace Platform

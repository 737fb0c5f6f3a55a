#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Platform {

// Throws when there is no such file.
std::string ReadFile(const std::filesystem::path& path);

// Writes all of it or throws, when the disk is full for example; then the old file is still there. Makes the folders
// that are missing.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);
// The same for what no other user of the device may read.
void WriteSecretFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace Platform

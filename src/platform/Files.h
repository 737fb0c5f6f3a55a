#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace Platform {

// Throws when there is no such file.
std::string ReadFile(const std::filesystem::path& path);

// Writes all of it or throws, when the disk is full for example; then the old file is still there. Makes the folders
// that are missing. Other users of the device cannot read it.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace Platform

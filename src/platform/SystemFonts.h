#pragma once

#include <filesystem>
#include <string>

namespace Platform {

// Where the device keeps a font file of that name. Empty when it has none.
std::filesystem::path FindSystemFont(const std::string& fileName);

}  // namespace Platform

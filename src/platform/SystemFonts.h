#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Platform {

// Where the device keeps a font file of that name. Empty when it has none.
std::filesystem::path FindSystemFont(const std::string& fileName);

// Those of its fonts that have the letters of many languages, in bold like most of our texts. The first ones are the
// best to read.
const std::vector<std::filesystem::path>& FontsForAllScripts();

}  // namespace Platform

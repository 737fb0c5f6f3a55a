#pragma once

#include <algorithm>
#include <string_view>

namespace Engine {

// In which line of a text a letter stands, as editors count them.
inline std::ptrdiff_t LineAt(std::string_view text, size_t letter) {
  return 1 + std::ranges::count(text.substr(0, letter), '\n');
}

}  // namespace Engine

#pragma once

#include <string>
#include <string_view>

namespace Platform {

// The letters from A to Z, whatever language the device speaks.
inline std::string LowerCase(std::string_view text) {
  std::string lower(text);
  for (char& letter : lower) {
    if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
  }
  return lower;
}

}  // namespace Platform

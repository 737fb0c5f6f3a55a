/*
 * Makes random names of 36 characters in the form of a version 4 GUID and checks texts for that
 * form, in lower case only.
 */
#include "Guid.h"

#include <fmt/format.h>

#include <random>

namespace Platform {

std::string NewGuid() {
  std::random_device random;
  const auto word = [&] { return random() & 0xffff; };
  // 0x8000 | (word() & 0x3fff) turns 0xffff into bfff and 0 into 8000, the variant that goes with
  // version 4.
  return fmt::format("{:04x}{:04x}-{:04x}-4{:03x}-{:04x}-{:04x}{:04x}{:04x}", word(), word(), word(), word() & 0xfff,
                     0x8000 | (word() & 0x3fff), word(), word(), word());
}

bool IsGuid(std::string_view text) {
  static constexpr std::string_view form = "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx";
  if (text.size() != form.size()) return false;
  for (size_t i = 0; i < form.size(); ++i) {
    const bool isDigit = (text[i] >= '0' && text[i] <= '9') || (text[i] >= 'a' && text[i] <= 'f');
    if (form[i] == 'x' ? !isDigit : text[i] != '-') return false;
  }
  return true;
}

}  // namespace Platform

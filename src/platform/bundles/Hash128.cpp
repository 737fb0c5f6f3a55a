#include "Hash128.h"

#include <openssl/sha.h>

#include <algorithm>
#include <charconv>

namespace Platform {

Hash128 Hash128::Of(std::string_view bytes) {
  std::array<std::uint8_t, SHA256_DIGEST_LENGTH> digest;
  SHA256(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size(), digest.data());
  Hash128 hash;
  std::copy_n(digest.begin(), hash.bytes.size(), hash.bytes.begin());
  return hash;
}

std::optional<Hash128> Hash128::Parse(std::string_view text) {
  Hash128 hash;
  if (text.size() != 2 * hash.bytes.size()) return {};
  for (size_t i = 0; i < hash.bytes.size(); ++i) {
    const char* digits = text.data() + 2 * i;
    if (std::from_chars(digits, digits + 2, hash.bytes[i], 16).ptr != digits + 2) return {};
  }
  return hash;
}

std::string Hash128::Text() const {
  static constexpr char digits[] = "0123456789abcdef";
  std::string text;
  for (const std::uint8_t byte : bytes) text.append({digits[byte >> 4], digits[byte & 15]});
  return text;
}

}  // namespace Platform

#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Platform {

// The version of a bundle: the first 128 bits of the SHA-256 of its archive.
class Hash128 {
 public:
  Hash128() = default;  // all zero: no version
  static Hash128 Of(std::string_view bytes);
  // Reads 32 hexadecimal digits; nothing else is a version.
  static std::optional<Hash128> Parse(std::string_view text);

  std::string Text() const;
  bool IsZero() const { return *this == Hash128(); }
  bool operator==(const Hash128&) const = default;

 private:
  std::array<std::uint8_t, 16> bytes{};
};

}  // namespace Platform

#pragma once

#include <cmath>
#include <cstdint>
#include <string>

// The file of a sound that hums evenly for that long.
inline std::string SoundFileOf(float seconds) {
  constexpr int rate = 22050;
  const auto count = static_cast<std::uint32_t>(std::lround(seconds * rate));
  const auto number = [](std::uint32_t value, int size) { return std::string(reinterpret_cast<char*>(&value), size); };
  std::string file = "RIFF" + number(36 + count * 2, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
                     number(rate, 4) + number(rate * 2, 4) + number(2, 2) + number(16, 2) + "data" +
                     number(count * 2, 4);
  for (std::uint32_t i = 0; i < count; ++i) {
    file += number(static_cast<std::uint32_t>(std::lround(10000 * std::sin(i * 0.1))), 2);
  }
  return file;
}

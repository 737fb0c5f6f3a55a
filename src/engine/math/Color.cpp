/*
 * Turns hexadecimal text into colours and blends two colours part by part.
 */
#include "Color.h"

#include <charconv>

namespace Engine {

bool Color::Parse(std::string_view text, Color& color) {
  if (!text.starts_with('#')) return false;
  text.remove_prefix(1);
  const bool isShort = text.size() == 3 || text.size() == 4;
  if (!isShort && text.size() != 6 && text.size() != 8) return false;
  const size_t digits = isShort ? 1 : 2;
  // Opacity stays 1 when the text has only three parts.
  float parts[4] = {1, 1, 1, 1};
  for (size_t i = 0; i * digits < text.size(); ++i) {
    const std::string_view part = text.substr(i * digits, digits);
    unsigned value = 0;
    const auto [end, error] = std::from_chars(part.begin(), part.end(), value, 16);
    // Reading stops at the first character that is no digit, so "1G" ends early and is refused.
    if (error != std::errc() || end != part.end()) return false;
    // One digit counts up to 15, so "8" gives the same 0.533 as "88".
    parts[i] = static_cast<float>(value) / (isShort ? 15.0f : 255.0f);
  }
  color = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

Color Color::Mix(Color one, Color two, float share) {
  const auto mix = [share](float a, float b) { return a + (b - a) * share; };
  return {mix(one.r, two.r), mix(one.g, two.g), mix(one.b, two.b), mix(one.a, two.a)};
}

}  // namespace Engine

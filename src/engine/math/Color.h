#pragma once

#include <cstdint>
#include <string_view>

namespace Engine {

// A colour with its opacity, each part from 0 to 1. Content writes "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA".
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  // Tints one colour with another, part by part.
  friend Color operator*(Color one, Color two) { return {one.r * two.r, one.g * two.g, one.b * two.b, one.a * two.a}; }
  // Between two colours: the first at 0, the second at 1.
  static Color Mix(Color one, Color two, float share);
  friend bool operator==(const Color&, const Color&) = default;

  // False, and color left alone, when the text is none of the four forms.
  static bool Parse(std::string_view text, Color& color);
};

}  // namespace Engine

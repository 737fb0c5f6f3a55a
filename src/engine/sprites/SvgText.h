#pragma once

#include <algorithm>
#include <charconv>
#include <string_view>

// What is read of an SVG before it is drawn.
namespace Engine {

// The next number of a text, which is taken off it; 0 when there is none.
inline float NumberAt(std::string_view& text) {
  text.remove_prefix(std::min(text.size(), text.find_first_of("-.0123456789")));
  float number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  return number;
}

// The value of an attribute, by its name with what stands around it:  Attribute(tag, " width=\"")
inline std::string_view Attribute(std::string_view tag, std::string_view name) {
  const size_t start = tag.find(name);
  if (start == tag.npos) return {};
  const std::string_view value = tag.substr(start + name.size());
  return value.substr(0, value.find_first_of("\"'"));
}

}  // namespace Engine

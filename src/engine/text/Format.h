#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace Engine {

// Numbers as the player reads them. They look the same on every device, whatever language it speaks.
//
//   ""      plain: 1234567, 2.5
//   "n0"    with "," between thousands and that many decimals: 1,234,567
//   "D2"    with at least that many digits: 05
//   "0.#"   a pattern: each 0 is a digit that is always there, each # behind the point one that may be left out; other
//           letters around it are written as they are
//
// A half is rounded away from zero.
std::string FormatNumber(std::int64_t number, std::string_view format = {});
std::string FormatNumber(double number, std::string_view format = {});
std::string FormatNumber(float number, std::string_view format = {});

// A number or text that is filled in.
class FormatArgument {
 public:
  FormatArgument(std::string_view text) : text(text) {}
  FormatArgument(const std::string& text) : text(text) {}
  FormatArgument(const char* text) : text(text) {}
  FormatArgument(std::integral auto number) : kind(Kind::Whole), whole(static_cast<std::int64_t>(number)) {}
  FormatArgument(double number) : kind(Kind::Double), fraction(number) {}
  FormatArgument(float number) : kind(Kind::Float), fraction(number) {}

  std::string Write(std::string_view format) const;

 private:
  enum class Kind { Text, Whole, Double, Float };
  Kind kind = Kind::Text;
  std::string_view text;
  std::int64_t whole = 0;
  double fraction = 0;
};

// Fills arguments into a text by their positions:
//
//   Format("{0:n0} of {1} coins", 1500, "2M")   "1,500 of 2M coins"
//
// Braces that name no argument stay as they are.
std::string FillIn(std::string_view text, std::initializer_list<FormatArgument> arguments);
template <class... T>
std::string Format(std::string_view text, const T&... arguments) {
  return FillIn(text, {FormatArgument(arguments)...});
}

// Replaces a token wherever it stands:  ReplaceAll("%DT% coins", "%DT%", "1,500")
std::string ReplaceAll(std::string_view text, std::string_view token, std::string_view value);

}  // namespace Engine
